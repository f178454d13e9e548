#pragma once

#include "v00/ui/slot/freespins/IFreeSpinsRetriggerPanel.h"

// The base class for the panels with which machines and scripts announce additional free spins.
class AbstractFreeSpinsRetriggerPanel : public Object, public virtual IFreeSpinsRetriggerPanel {
    CLASS(scriptable)
public:
    void prepareComponent(Ref<SpinResult>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    PROPERTY double dimmerFadeInDuration() override { return 0; }
    PROPERTY double dimmerFadeOutDuration() override { return 0; }
    PROPERTY int delayBeforePanelIsShown() override { return 0; }
    void performOnInnerAnimationRequest() override {}
};
