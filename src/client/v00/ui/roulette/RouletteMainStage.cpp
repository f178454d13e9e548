/*
 * Builds the views of a roulette table and shows the current game in them. buildViews() creates
 * the views and links them, then showTable() hands them the game, and does so again at each change
 * of the bet level.
 */
#include "v00/ui/roulette/RouletteMainStage.h"

#include "v00/ui/roulette/controls/RouletteBoard.h"
#include "v00/ui/roulette/controls/RoulettePanels.h"
#include "v00/ui/roulette/controls/RoulettePlayersView.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"

void RouletteMainStage::buildViews()
{
    RouletteRoomPm::instance->signals->betLevelChanged()->add(this, &RouletteMainStage::showTable);
    build<RouletteBoard, RouletteBetControlPanel, RouletteTotalBetPanel, RoulettePlayersView, RoulettePlayerBetArea,
        RouletteInformationBar, RepeatBetPromptPanel, RouletteResultHistoryPanel, RouletteDevDataArea,
        RouletteChangeBetLevelButton>();
    // Both views have to exist for this link, so it follows build().
    rouletteBoard()->chipPlacingLayer()->setPlayersView(playersView());
    // The signal reports later changes only, so the first game is shown here.
    showTable();
}

void RouletteMainStage::showTable()
{
    auto game = RouletteRoomPm::instance->currentGameData();
    playersView()->initView(game);
    rouletteBoard()->initView(game);
}

// Like the accessors below, this finds the view by its type, so the type must be in the list in
// buildViews().
Ref<RoulettePlayersView> RouletteMainStage::playersView() { return view<RoulettePlayersView>(); }
Ref<RouletteBetControlPanel> RouletteMainStage::controlPanel() { return view<RouletteBetControlPanel>(); }
Ref<RouletteBoard> RouletteMainStage::rouletteBoard() { return view<RouletteBoard>(); }
Ref<RouletteDevDataArea> RouletteMainStage::devDataArea() { return view<RouletteDevDataArea>(); }
Ref<RoulettePlayerBetArea> RouletteMainStage::playerBetArea() { return view<RoulettePlayerBetArea>(); }
Ref<RepeatBetPromptPanel> RouletteMainStage::repeatBetPromptPanel() { return view<RepeatBetPromptPanel>(); }
Ref<RouletteResultHistoryPanel> RouletteMainStage::historyPanel() { return view<RouletteResultHistoryPanel>(); }
Ref<RouletteTotalBetPanel> RouletteMainStage::totalBetPanel() { return view<RouletteTotalBetPanel>(); }
