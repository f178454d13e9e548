/*
 * Builds the views of the baccarat table and hands them out by type. The accessors hold no fields
 * of their own but look up the view by its class. The views are included here because the header
 * only declares them.
 */
#include "v00/ui/baccarat/BaccaratMainStage.h"

#include "v00/ui/baccarat/BaccaratViews.h"

// A new view needs an entry in this list as well as an accessor, or the lookup by type has nothing
// that was built here to find.
void BaccaratMainStage::buildViews()
{
    build<BaccaratBetControlPanel, BaccaratDealerView, BaccaratPlayersView, BaccaratBetGroupPanel,
        BaccaratResultPendingMessage, BaccaratBetTimer, BaccaratTotalBetView, BaccaratSkipButton,
        BaccaratInformationBar, BaccaratChangeBetLevelButton, BaccaratDevDataArea, BaccaratPendingMessageView>();
}

Ref<BaccaratBetControlPanel> BaccaratMainStage::betControlPanel() { return view<BaccaratBetControlPanel>(); }
Ref<BaccaratDealerView> BaccaratMainStage::dealerView() { return view<BaccaratDealerView>(); }
Ref<BaccaratPlayersView> BaccaratMainStage::playersView() { return view<BaccaratPlayersView>(); }
Ref<BaccaratBetGroupPanel> BaccaratMainStage::betGroupPanel() { return view<BaccaratBetGroupPanel>(); }

// The accessors from here on follow the same pattern, so a view's class is its key, and two views
// of one class could not be told apart.
Ref<BaccaratResultPendingMessage> BaccaratMainStage::resultPendingMessage()
{
    return view<BaccaratResultPendingMessage>();
}

Ref<BaccaratBetTimer> BaccaratMainStage::betTimer() { return view<BaccaratBetTimer>(); }
Ref<BaccaratSkipButton> BaccaratMainStage::skipButton() { return view<BaccaratSkipButton>(); }
Ref<BaccaratInformationBar> BaccaratMainStage::informationBar() { return view<BaccaratInformationBar>(); }

Ref<BaccaratChangeBetLevelButton> BaccaratMainStage::changeBetLevelButton()
{
    return view<BaccaratChangeBetLevelButton>();
}

Ref<BaccaratPendingMessageView> BaccaratMainStage::pendingMessageView() { return view<BaccaratPendingMessageView>(); }
Ref<BaccaratDevDataArea> BaccaratMainStage::baccaratDevDataArea() { return view<BaccaratDevDataArea>(); }
Ref<BaccaratTotalBetView> BaccaratMainStage::totalBetView() { return view<BaccaratTotalBetView>(); }
