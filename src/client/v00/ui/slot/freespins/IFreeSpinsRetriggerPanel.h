#pragma once

class RaraClip;
class SpinResult;

// What a machine shows when a free spin wins further ones. The same panel serves each time.
class IFreeSpinsRetriggerPanel : public Interface {
    INTERFACE()
    virtual void prepareComponent(Ref<SpinResult> spinResult) = 0;
    // Played from "#Show" until it completes; null shows nothing.
    PROPERTY virtual Ref<RaraClip> component() = 0;
    // Duration in seconds.
    PROPERTY virtual double dimmerFadeInDuration() = 0;
    PROPERTY virtual double dimmerFadeOutDuration() = 0;
    // Duration in milliseconds.
    PROPERTY virtual int delayBeforePanelIsShown() = 0;
    // When the clip raises the event "innerAnimationRequest".
    virtual void performOnInnerAnimationRequest() = 0;
};
