/*
 * Builds the views of the blackjack table and hands them out by their type. buildViews() names the
 * classes, and each getter asks view() for one of them, so it relies on its class being in that
 * list. A new view that others need therefore takes both an entry in the list and a getter, and
 * one that the presenter needs must be in IBlackjackMainStage too.
 */
#include "v00/ui/blackjack/BlackjackMainStage.h"

#include "v00/ui/blackjack/BlackjackControls.h"
#include "v00/ui/blackjack/BlackjackViews.h"

void BlackjackMainStage::buildViews()
{
    // BlackjackDevDataArea is the only class in this list without a getter below.
    build<BlackjackDealerView, BlackjackPlayersView, HitActionButton, StandActionButton, DoubleBetActionButton,
        SplitBetActionButton, BlackjackBetControlPanel, BlackjackBetTimer, BlackjackInsuranceView, BlackjackDevDataArea,
        BlackjackInformationBar, BlackjackChangeBetLevelButton, BlackjackPlayerActionPanel>();
}

Ref<BlackjackDealerView> BlackjackMainStage::dealerView() { return view<BlackjackDealerView>(); }
Ref<BlackjackPlayersView> BlackjackMainStage::playersView() { return view<BlackjackPlayersView>(); }
Ref<BlackjackBetControlPanel> BlackjackMainStage::betControlPanel() { return view<BlackjackBetControlPanel>(); }
Ref<BlackjackBetTimer> BlackjackMainStage::betTimer() { return view<BlackjackBetTimer>(); }
Ref<BlackjackInsuranceView> BlackjackMainStage::insuranceView() { return view<BlackjackInsuranceView>(); }
Ref<BlackjackInformationBar> BlackjackMainStage::informationBar() { return view<BlackjackInformationBar>(); }

Ref<BlackjackChangeBetLevelButton> BlackjackMainStage::changeBetLevelButton()
{
    return view<BlackjackChangeBetLevelButton>();
}

Ref<BlackjackPlayerActionPanel> BlackjackMainStage::playerActionPanel() { return view<BlackjackPlayerActionPanel>(); }
Ref<HitActionButton> BlackjackMainStage::hitActionButton() { return view<HitActionButton>(); }
Ref<StandActionButton> BlackjackMainStage::standActionButton() { return view<StandActionButton>(); }
Ref<DoubleBetActionButton> BlackjackMainStage::doubleActionButton() { return view<DoubleBetActionButton>(); }
Ref<SplitBetActionButton> BlackjackMainStage::splitBetActionButton() { return view<SplitBetActionButton>(); }
