#pragma once

class RaraClip;
class SpinResult;

// The panel that a machine shows when a free spin wins more free spins. The same object is used each time.
class IFreeSpinsRetriggerPanel : public Interface {
    INTERFACE()
    virtual void prepareComponent(Ref<SpinResult> spinResult) = 0;
    // The panel's clip, which plays from "#Show" to its end. If it is null, no panel is shown.
    PROPERTY virtual Ref<RaraClip> component() = 0;
    // How long the reels take to become dark before the panel is shown, and bright again after it, in seconds.
    PROPERTY virtual double dimmerFadeInDuration() = 0;
    PROPERTY virtual double dimmerFadeOutDuration() = 0;
    // How long to wait before the panel is shown, in milliseconds.
    PROPERTY virtual int delayBeforePanelIsShown() = 0;
    // Increases the displayed number of free spins. Called when the clip dispatches the event "innerAnimationRequest".
    virtual void performOnInnerAnimationRequest() = 0;
};
