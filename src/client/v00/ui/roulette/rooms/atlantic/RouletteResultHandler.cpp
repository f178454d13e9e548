/*
 * Shows each state of the game as a sequence of steps, then tells the model to go on. Seats come
 * first, then bets, hints and likes, and a completed game adds the experience and the spin. The
 * last step schedules the next pulse or acknowledges the game, so the table stands still if a run
 * doesn't get there. A change of the bet level cancels the current run.
 */
#include "v00/ui/roulette/rooms/atlantic/RouletteResultHandler.h"

#include "common/utils/AspectHooks.h"
#include "data/roulette/RouletteResponses.h"
#include "pm/UserPm.h"
#include "runtime/Turn.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/roulette/controls/RouletteBoard.h"
#include "v00/ui/roulette/controls/RoulettePanels.h"
#include "v00/ui/roulette/controls/RoulettePlayersView.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteResultTasks.h"

static Ref<IRouletteMainStage> mainStage() { return RouletteRoomManager::instance->rouletteMainStage(); }
static bool isCompleted(const Ref<RouletteGameData>& game) { return game->gameStatus == RouletteGameStatus::Completed; }

void RouletteResultHandler::init()
{
    _signals->betLevelChanged()->add(this, &RouletteResultHandler::onBetLevelChanged);
}

void RouletteResultHandler::destroy()
{
    // The member is emptied first, so that code that runs during the cancellation finds no current
    // run.
    if (auto run = std::exchange(_run, nullptr)) {
        run->cancel();
        run->destroy();
    }
}

void RouletteResultHandler::onBetLevelChanged()
{
    if (!notifyAspect<"RouletteResultHandler.onBetLevelChanged">())
        destroy();
}

Ref<IRouletteMainStage> RouletteResultHandler::rouletteMainStage() { return mainStage(); }

void RouletteResultHandler::processGameData(Ref<RouletteProcessedObject> processedObject)
{
    // A hook that takes over here must keep the pulses going itself, because endFlow() isn't
    // reached.
    if (notifyAspect<"RouletteResultHandler.processGameData.start">(processedObject))
        return;
    auto game = processedObject->gameData();
    auto run = _run = make<TaskSequence>();
    // A step that fails must not keep the sequence from reaching endFlow().
    run->setSkipsFailures(true);
    turn([&] { appendSteps(processedObject); });
    run->appendMethod({this, &RouletteResultHandler::endFlow, game});
    if (!notifyAspect<"RouletteResultHandler.processGameData.execute">(game))
        run->execute();
}

void RouletteResultHandler::appendSteps(Ref<RouletteProcessedObject> processedObject)
{
    auto game = processedObject->gameData();
    auto stage = rouletteMainStage();
    auto board = stage->rouletteBoard();
    _run->appendMethod({stage->devDataArea(), &RouletteDevDataArea::update, game});
    _run->appendTask(stage->playersView()->createUpdateSeatsTask(game));
    // The player's own chips are reset only if the server's bets have replaced the local ones, and
    // before the bets are updated.
    if (game->appUserReset)
        _run->appendMethod({board->chipPlacingLayer(), &RouletteChipPlacingLayer::resetPlayerView, game->getAppUser()});
    _run->appendTask(board->createUpdateBetsTask(game));
    _run->appendMethod({stage->playersView(), &RoulettePlayersView::showPlayerProfileHintIfPossible});
    _run->appendTask(make<RouletteSendLikesTask>(game));
    if (isCompleted(game)) {
        _run->appendAsyncMethod({this, &RouletteResultHandler::showExperience}, {game});
        _run->appendTask(createRouletteSpinTask());
    }
    _run->appendTask(make<RouletteProcessMetaFeaturesTask>(processedObject));
}

Ref<ITask> RouletteResultHandler::createRouletteSpinTask() { return make<RouletteResultTask>(); }

Ref<ITask> RouletteResultHandler::createLevelUpTask(Ref<RouletteGameData> gameData)
{
    if (auto replaced = notifyAspect<"RouletteResultHandler.createLevelUpTask", Ref<ITask>>(this, gameData))
        return *replaced;
    return as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.levelUp.RouletteLevelUpTask", arrayOf(gameData)));
}

void RouletteResultHandler::showExperience(Ref<Signal<>> completeSignal, Ref<RouletteGameData> gameData)
{
    if (_roomPm->isLevelAdvancedOnCompletedGame()) {
        auto levelUp = as<AbstractTask>(createLevelUpTask(gameData));
        levelUp->setCompleteSignal(completeSignal);
        // An error also completes this step, otherwise the sequence would wait for the level-up
        // and the spin would never start.
        levelUp->getErrorSignal()->addOnce(completeSignal, &Signal<>::dispatch);
        levelUp->execute();
        return;
    }
    if (auto user = gameData->getAppUser()->user) {
        // Only the score is new here. The balance stays as it is, because this step runs before
        // the spin and a changed balance would reveal the win.
        _userPm->updateUserData(user->score, _userPm->userBalanceModel(), false, false);
        _userPm->updateVisualUserScore(false, false);
    }
    completeSignal->dispatch();
}

// Only the run that has shown a result acknowledges it.
void RouletteResultHandler::endFlow(Ref<RouletteGameData> gameData)
{
    // Read from the model at the end of the run, because a newer state may have arrived meanwhile.
    // If an older run ends while a completed game is current, neither branch applies, and the run
    // of that game continues the chain.
    auto current = _roomPm->currentGameData();
    if (!isCompleted(current))
        _roomPm->scheduleNextPollOrBet();
    else if (current == gameData)
        _roomPm->ackGame();
}
