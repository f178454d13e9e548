/*
 * Gives access to the views of the blackjack table, through an interface for the presenter and a
 * class that implements it. The presenter holds only the interface, so it depends on the kinds of
 * views but not on how they are built. The views are merely declared here, so code that calls
 * their methods must also include the headers that define them.
 */
#pragma once

#include "v00/ui/table/TableMainStage.h"

class BlackjackBetControlPanel;
class BlackjackBetTimer;
class BlackjackChangeBetLevelButton;
class BlackjackDealerView;
class BlackjackInformationBar;
class BlackjackInsuranceView;
class BlackjackPlayerActionPanel;
class BlackjackPlayersView;
class DoubleBetActionButton;
class HitActionButton;
class SplitBetActionButton;
class StandActionButton;

/* The base is virtual so that a class that also inherits ITableMainStage virtually by another way
   contains it only once. */
class IBlackjackMainStage : public virtual ITableMainStage {
    INTERFACE()
    PROPERTY virtual Ref<BlackjackDealerView> dealerView() = 0;
    PROPERTY virtual Ref<BlackjackPlayersView> playersView() = 0;
    PROPERTY virtual Ref<BlackjackBetControlPanel> betControlPanel() = 0;
    PROPERTY virtual Ref<BlackjackBetTimer> betTimer() = 0;
    PROPERTY virtual Ref<BlackjackInsuranceView> insuranceView() = 0;
    PROPERTY virtual Ref<BlackjackInformationBar> informationBar() = 0;
    PROPERTY virtual Ref<BlackjackChangeBetLevelButton> changeBetLevelButton() = 0;
    PROPERTY virtual Ref<BlackjackPlayerActionPanel> playerActionPanel() = 0;
};

class BlackjackMainStage : public TableMainStage, public virtual IBlackjackMainStage {
    CLASS()
public:
    PROPERTY Ref<BlackjackDealerView> dealerView() override;
    PROPERTY Ref<BlackjackPlayersView> playersView() override;
    PROPERTY Ref<BlackjackBetControlPanel> betControlPanel() override;
    PROPERTY Ref<BlackjackBetTimer> betTimer() override;
    PROPERTY Ref<BlackjackInsuranceView> insuranceView() override;
    PROPERTY Ref<BlackjackInformationBar> informationBar() override;
    PROPERTY Ref<BlackjackChangeBetLevelButton> changeBetLevelButton() override;
    PROPERTY Ref<BlackjackPlayerActionPanel> playerActionPanel() override;
    /* The buttons of the moves aren't part of the interface, so the presenter can't reach them. It
       deals with the panel that contains them. */
    PROPERTY Ref<HitActionButton> hitActionButton();
    PROPERTY Ref<StandActionButton> standActionButton();
    PROPERTY Ref<DoubleBetActionButton> doubleActionButton();
    PROPERTY Ref<SplitBetActionButton> splitBetActionButton();

protected:
    void buildViews() override;
};
