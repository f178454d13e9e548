/*
 * Shows how a cash race ended and then collects its prize. createTasks makes one sequence for each
 * ended game that hasn't been handled, made of an optional popup and an acknowledgement to the
 * server. The prize is credited from the server's response in takePrize, not from the figures in
 * the popup.
 */
#include "ui/cashRace/CashRaceGameEndPopup.h"

#include "Brand.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/cashRace/CashRaceData.h"
#include "pm/CoinLedger.h"
#include "pm/cashRace/CashRacePm.h"
#include "pm/cashRace/SlotRoomCashRacePm.h"
#include "pm/challenge/ChallengePm.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/cashRace/CashRaceView.h"

CashRaceGameEndPopup::CashRaceGameEndPopup(Ref<CashRaceGameData> game, Ref<CashRaceDefinition> definition)
    : CustomizedPopup(definition->endPopupPakUrl, "com.orvanta.cashRace.EndPopup"), _game(game), _definition(definition)
{
    closeButton("okButton");
    postInit({this, &CashRaceGameEndPopup::fill});
}

void CashRaceGameEndPopup::fill()
{
    make<CashRaceStandings>(popup, _definition)->showGame(_game);
    // The app's user may be missing from the game; the popup then shows "-" as the rank and a
    // prize of 0.
    auto player = _game->getAppUser();
    double prize = player ? player->prize : 0;
    ContainerUtils::updateSmartTextFieldWithSingleParam(
        popup, "ownRankLabel", player ? GuiUtils::getOrdinalString(player->groupRank) : "-");
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "winLabel", prize);
    ContainerUtils::setVisible(popup, "won", prize > 0);
    // The negated test makes "won" and "lost" exact opposites, even for a prize that is not a
    // number.
    ContainerUtils::setVisible(popup, "lost", !(prize > 0));
}

Ref<ITask> CashRaceGameEndPopup::createTask(Ref<CashRaceGameData> game)
{
    // Marked when the task is created, not when the popup appears, so that another call of
    // createTasks before then doesn't queue the game twice.
    game->isEndShown = true;
    auto steps = make<TaskSequence>();
    // A popup that fails must not keep the acknowledgement, and with it the prize, from following.
    steps->setSkipsFailures(true);
    auto definition = CashRacePm::instance->getGameDefinition(game->gameDefinitionId);
    // Without a definition or popup address the game ends silently, but it is still acknowledged.
    if (definition && definition->endPopupPakUrl && game->shouldDisplayEndPopup(definition))
        steps->appendTask(make<CashRaceGameEndPopup>(game, definition));
    steps->appendMethod({game, [id = game->gameId] { acknowledge(id); }});
    return steps;
}

Ref<ITask> CashRaceGameEndPopup::createTasks(Ref<List<Ref<CashRaceGameData>>> endedGames)
{
    auto popups = make<TaskSequence>();
    for (auto& game : presentIn(endedGames))
        if (!game->isEndShown)
            popups->appendTask(createTask(game));
    return popups;
}

static void takePrize(Ref<CashRaceGameAckResponse> response)
{
    // A repeated response for the same game must not pay again, so coins and energy depend on this
    // flag. The room and the challenges are updated either way.
    bool isFirst = CashRacePm::instance->noteAcknowledged(response->gameId);
    if (isFirst && response->winAmount > 0)
        CoinLedger::credit(response->winAmount, response);
    if (isFirst && response->energyPrize > 0 && Brand::Mirtaz->isActive())
        SharedMap::invoke("Mirtaz.addToEnergy", arrayOf(response->energyPrize));
    if (auto room = SlotRoomCashRacePm::instance; room && room->isActive())
        room->onViewFullyAckedGame(response);
    if (auto progress = response->challengeDataList)
        ChallengePm::instance->createUpdateTasksFromChallengeDataList(progress)->execute();
}

void CashRaceGameEndPopup::acknowledge(double gameId)
{
    // The callback belongs to CashRacePm, which still exists when the room has closed.
    CashRacePm::instance->ackGame(
        gameId, {CashRacePm::instance, [](Ref<CashRaceGameAckResponse> response) { takePrize(response); }});
}
