#pragma once

#include "v00/ui/slot/controls/FreeSpinsMessageAreaAbstract.h"

class BetControlPanel;
class Container;
class SlotMessageArea;

// During free spins, displays their number in the control panel, such as "3/10", and what they have won in its message
// area.
class FreeSpinsMessageAreaBottom : public FreeSpinsMessageAreaAbstract {
    CLASS()
public:
    void initComponent(Ref<Container> panel, Ref<SlotMessageArea> messageArea, Ref<BetControlPanel> betPanel);
    void onBecomesVisible();
    void onBecomesHidden() {}
    void forceShowWinSoFar() override;

protected:
    Ref<ITextField> getWinSoFarLabel() override;
    Ref<ITextField> getSpinsLeftLabel() override { return spinsLeftLabel; }
    Ref<RaraClip> getMessageAreaWinSequence() override { return nullptr; }
    void updateSpinsCountView() override;

private:
    Ref<SlotMessageArea> slotMessageArea;
    Ref<BetControlPanel> betControlPanel;
    Ref<ITextField> spinsLeftLabel, freeSpinsTotalBetLabel;
};
