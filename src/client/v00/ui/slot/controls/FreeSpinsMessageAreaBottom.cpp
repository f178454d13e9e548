/*
 * Connects the free spins display to labels that exist in the control panel. The counters and the
 * bet have their own optional labels, while the win shares the label of the message area, so that
 * area's count must be stopped before this one writes. initComponent() has to run before the other
 * methods, which use the message area and the bet panel without a check.
 */
#include "v00/ui/slot/controls/FreeSpinsMessageAreaBottom.h"

#include "common/gui/ContainerUtils.h"
#include "starpak/ui/ITextField.h"
#include "v00/ui/slot/controls/BetControlPanel.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"

void FreeSpinsMessageAreaBottom::initComponent(
    Ref<Container> panel, Ref<SlotMessageArea> messageArea, Ref<BetControlPanel> betPanel)
{
    slotMessageArea = messageArea;
    betControlPanel = betPanel;
    spinsLeftLabel = as<ITextField>(ContainerUtils::fishSmartTextField(panel, "spinsLeftLabel"));
    freeSpinsTotalBetLabel = as<ITextField>(ContainerUtils::fishSmartTextField(panel, "freeSpinsTotalBetLabel"));
    // Reads the win label through slotMessageArea, so the fields must be set by now.
    init();
}

void FreeSpinsMessageAreaBottom::onBecomesVisible()
{
    if (freeSpinsTotalBetLabel)
        freeSpinsTotalBetLabel->setText(betControlPanel->getTotalBetLabelText());
}

void FreeSpinsMessageAreaBottom::forceShowWinSoFar()
{
    // The message area's own count would write to the same label.
    slotMessageArea->stopTickup();
    slotMessageArea->showWinAmount();
}

Ref<ITextField> FreeSpinsMessageAreaBottom::getWinSoFarLabel() { return slotMessageArea->winAmountLabel(); }

void FreeSpinsMessageAreaBottom::updateSpinsCountView()
{
    // The total is derived: 3 played and 7 left give "3/10".
    if (spinsLeftLabel)
        spinsLeftLabel->setText(Text::of(totalSpinsPlayed) + "/" + (totalSpinsPlayed + spinsRemaining));
}
