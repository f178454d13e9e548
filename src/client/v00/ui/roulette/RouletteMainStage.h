/*
 * Declares the stage of a roulette table and the interface through which the room's manager holds
 * it. The interface gives access to some of the views, and the class adds accessors for others.
 */
#pragma once

#include "v00/ui/table/TableMainStage.h"

/* Declared by name only, so code that uses one of these views has to include its header. */
class RepeatBetPromptPanel;
class RouletteBetControlPanel;
class RouletteBoard;
class RouletteDevDataArea;
class RoulettePlayerBetArea;
class RoulettePlayersView;
class RouletteResultHistoryPanel;
class RouletteTotalBetPanel;

class IRouletteMainStage : public virtual ITableMainStage {
    INTERFACE()
    PROPERTY virtual Ref<RoulettePlayersView> playersView() = 0;
    PROPERTY virtual Ref<RouletteBetControlPanel> controlPanel() = 0;
    PROPERTY virtual Ref<RouletteBoard> rouletteBoard() = 0;
    PROPERTY virtual Ref<RouletteDevDataArea> devDataArea() = 0;
};

class RouletteMainStage : public TableMainStage, public virtual IRouletteMainStage {
    CLASS()
public:
    PROPERTY Ref<RoulettePlayersView> playersView() override;
    PROPERTY Ref<RouletteBetControlPanel> controlPanel() override;
    PROPERTY Ref<RouletteBoard> rouletteBoard() override;
    PROPERTY Ref<RouletteDevDataArea> devDataArea() override;
    PROPERTY Ref<RoulettePlayerBetArea> playerBetArea();
    PROPERTY Ref<RepeatBetPromptPanel> repeatBetPromptPanel();
    PROPERTY Ref<RouletteResultHistoryPanel> historyPanel();
    PROPERTY Ref<RouletteTotalBetPanel> totalBetPanel();

protected:
    void buildViews() override;

private:
    /* Also the listener for changes of the bet level, so it must be able to run repeatedly on the
       same views. */
    void showTable();
};
