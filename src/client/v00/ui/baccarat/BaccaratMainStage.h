/*
 * Describes the baccarat table's stage as a set of typed views. The event processor and the views
 * reach one another through the interface, while BaccaratMainStage builds the views and looks them
 * up.
 */
#pragma once

#include "v00/ui/table/TableMainStage.h"

/* Declared and not included, so that users of the stage do not depend on the views. Code that
   calls a method of a view must include BaccaratViews.h itself. */
class BaccaratBetControlPanel;
class BaccaratBetGroupPanel;
class BaccaratBetTimer;
class BaccaratChangeBetLevelButton;
class BaccaratDealerView;
class BaccaratDevDataArea;
class BaccaratInformationBar;
class BaccaratPendingMessageView;
class BaccaratPlayersView;
class BaccaratResultPendingMessage;
class BaccaratSkipButton;
class BaccaratTotalBetView;

/* The base is inherited virtually, so a class that reaches ITableMainStage by several paths
   contains it once. */
class IBaccaratMainStage : public virtual ITableMainStage {
    INTERFACE()
    PROPERTY virtual Ref<BaccaratBetControlPanel> betControlPanel() = 0;
    PROPERTY virtual Ref<BaccaratDealerView> dealerView() = 0;
    PROPERTY virtual Ref<BaccaratPlayersView> playersView() = 0;
    PROPERTY virtual Ref<BaccaratBetGroupPanel> betGroupPanel() = 0;
    PROPERTY virtual Ref<BaccaratResultPendingMessage> resultPendingMessage() = 0;
    PROPERTY virtual Ref<BaccaratBetTimer> betTimer() = 0;
    PROPERTY virtual Ref<BaccaratSkipButton> skipButton() = 0;
    PROPERTY virtual Ref<BaccaratInformationBar> informationBar() = 0;
    PROPERTY virtual Ref<BaccaratChangeBetLevelButton> changeBetLevelButton() = 0;
    PROPERTY virtual Ref<BaccaratPendingMessageView> pendingMessageView() = 0;
    PROPERTY virtual Ref<BaccaratDevDataArea> baccaratDevDataArea() = 0;
    PROPERTY virtual Ref<BaccaratTotalBetView> totalBetView() = 0;
};

/* Each accessor here must match one in the interface, or the class stays abstract and cannot be
   created. */
class BaccaratMainStage : public TableMainStage, public virtual IBaccaratMainStage {
    CLASS()
public:
    PROPERTY Ref<BaccaratBetControlPanel> betControlPanel() override;
    PROPERTY Ref<BaccaratDealerView> dealerView() override;
    PROPERTY Ref<BaccaratPlayersView> playersView() override;
    PROPERTY Ref<BaccaratBetGroupPanel> betGroupPanel() override;
    PROPERTY Ref<BaccaratResultPendingMessage> resultPendingMessage() override;
    PROPERTY Ref<BaccaratBetTimer> betTimer() override;
    PROPERTY Ref<BaccaratSkipButton> skipButton() override;
    PROPERTY Ref<BaccaratInformationBar> informationBar() override;
    PROPERTY Ref<BaccaratChangeBetLevelButton> changeBetLevelButton() override;
    PROPERTY Ref<BaccaratPendingMessageView> pendingMessageView() override;
    PROPERTY Ref<BaccaratDevDataArea> baccaratDevDataArea() override;
    PROPERTY Ref<BaccaratTotalBetView> totalBetView() override;

protected:
    /* Names the views to create. The accessors are of use only after it has run. */
    void buildViews() override;
};
