/*
 * Turns the games that LotteryPm reports as completed into a single sequence, in the order of its
 * list. A game for which createPopup returns a popup gets that popup as its step, and any other
 * game is claimed by its ID. The task completes when the sequence does.
 */
#include "ui/lottery/LotteryCompletedGamesTask.h"

#include "com/kelvark/CoreUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "data/lottery/LotteryGame.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "pm/LotteryPm.h"
#include "ui/lottery/LotteryPopups.h"
#include "ui/lottery/LotteryRaffleViewPopup.h"

static constinit Log logger(LotteryCompletedGamesTask::record);

bool LotteryCompletedGamesTask::wantsToStart(Ref<ExecutionContext>)
{
    return LotteryPm::instance->hasCompletedLotteryGames();
}

void LotteryCompletedGamesTask::executeImpl(Ref<ExecutionContext>)
{
    auto games = LotteryPm::instance->getCompletedLotteryGames();
    tasks = make<TaskSequence>("LotteryCompletedGamesTask");
    // Lets the sequence go on after a failed step, so that one game's popup doesn't hold up the
    // others.
    tasks->setSkipsFailures(true);
    logger.debug("Scanning {0} completed games", games->size());
    for (auto game : games) {
        if (auto popup = createPopup(game)) {
            logger.debug("Lottery Game {0} - handling task is {1}", game->gameId, popup);
            tasks->appendTask(popup);
        } else {
            logger.debug("Lottery Game {0} - 'old' raffle, will claim without showing popups", game->gameId);
            tasks->appendMethod({LotteryPm::instance, &LotteryPm::claimLotteryGame}, {game->gameId});
        }
    }
    // Connected before the start, as a sequence without lengthy steps could complete during
    // execute().
    tasks->getCompleteSignal()->addOnce(this, &LotteryCompletedGamesTask::dispatchComplete);
    if (!notifyAspect<"LotteryCompletedGamesTask">(this))
        tasks->execute();
}

Ref<ITask> LotteryCompletedGamesTask::createPopup(Ref<LotteryGame> game)
{
    // The limit of 1,209,600,000 ms is 14 days. A raffle that is exactly 14 days old is still
    // shown.
    if (Clock::the().now() - game->raffleDate > OLD_RAFFLE_AGE)
        return nullptr;
    // There is no fallback between the two popups: if the raffle is to be replayed but its pak URL
    // is blank, the result is null.
    if (game->result->replayRaffle && isNotBlank(game->rafflePakUrl)) {
        logger.debug("Creating Raffle Popup for game {0}", game->gameId);
        return make<LotteryRaffleViewPopup>(game);
    }
    if (!game->result->replayRaffle && isNotBlank(game->gameCompletedPopupPakUrl)) {
        logger.debug("Creating Complete Popup for game {0}", game->gameId);
        return make<LotteryGameCompletedPopup>(game);
    }
    return nullptr;
}
