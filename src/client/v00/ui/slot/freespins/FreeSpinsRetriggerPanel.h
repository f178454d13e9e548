#pragma once

#include "v00/ui/slot/freespins/AbstractFreeSpinsRetriggerPanel.h"

// The panel with which most machines announce additional free spins. Its clip "FreeSpinsRetrigger" shows their number,
// such as "+5", in its "spinsLabel". Then the counter in the control panel increases one by one.
class FreeSpinsRetriggerPanel : public AbstractFreeSpinsRetriggerPanel {
    CLASS()
public:
    void prepareComponent(Ref<SpinResult> spinResult) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY double dimmerFadeInDuration() override { return 0.2; }
    PROPERTY double dimmerFadeOutDuration() override { return 0.2; }
    PROPERTY int delayBeforePanelIsShown() override { return 300; }
    void performOnInnerAnimationRequest() override;

private:
    Ref<RaraClip> _component;
};
