/*
 * Supplies the levels before and after for each kind of room, and the steps that precede the
 * celebration there. The constructors read the models of the room or the user, so these must exist
 * when a task is created. Table tasks also keep the player's final score, which they give to the
 * user model only after the XP bar has been shown full.
 */
#include "ui/levelUp/LevelUpTasks.h"

#include "common/tasks/TaskSequence.h"
#include "data/baccarat/BaccaratGameData.h"
#include "data/blackjack/BlackjackGameData.h"
#include "data/roulette/RouletteGameData.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/flow/SpinResultProcessLog.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"

// ---- Machines ----

SlotLevelUpTask::SlotLevelUpTask()
    : LevelUpTaskBase(SlotMachinePm::instance->levelNumberBeforeSpin(), SlotMachinePm::instance->levelNumberAfterSpin())
{
}

bool SlotLevelUpTask::wantsToStart(Ref<ExecutionContext> context)
{
    // During a contest startFlow doesn't run, so this task leaves celebratedLevelNumber as it is.
    return !ContestHelper::isContestActive() && LevelUpTaskBase::wantsToStart(context);
}

void SlotLevelUpTask::processTasks(Ref<TaskSequence> sequence)
{
    sequence->prependMethod([] {
        SpinResultProcessLog::instance->addEvent(SpinResultProcessLog::LEVEL_UP, "");
        SlotRoomManager::instance->slotMainStage()->slotMessageArea()->messagesHelper()->showLevelUpMessage();
    });
}

VideoPokerLevelUpTask::VideoPokerLevelUpTask()
    : LevelUpTaskBase(
          VideoPokerRoomPm::instance->levelNumberBeforeSpin(), VideoPokerRoomPm::instance->levelNumberAfterSpin())
{
}

// ---- The lobby ----

LobbyLevelUpTask::LobbyLevelUpTask()
    : LevelUpTaskBase(UserPm::instance->celebratedLevelNumber, UserPm::instance->levelNumber())
{
}

// Compares the last celebrated level with the current one: 5 and 6 start the task, 6 and 6 don't.
// The launch value "level_up_test" has no effect here.
bool LobbyLevelUpTask::wantsToStart(Ref<ExecutionContext>) { return levelNumberBefore < levelNumberAfter; }

// ---- Tables ----

void TableLevelUpTask::processTasks(Ref<TaskSequence> sequence)
{
    // The steps form a sequence of their own, which is prepended as a whole. Prepending them one
    // by one would reverse their order.
    auto steps = make<TaskSequence>();
    steps->appendMethod({this, &TableLevelUpTask::fillXpBar});
    steps->appendFrameDelay(FULL_BAR_MILLIS);
    steps->appendMethod({this, &TableLevelUpTask::takeScore});
    sequence->prependTask(steps);
}

void TableLevelUpTask::fillXpBar()
{
    // Sets the score to the very end of the current level, which fills the bar. This must happen
    // before takeScore, while the model still stands at the old level. The balance is passed back
    // unchanged.
    userPm->updateUserData(userPm->getCurrentLevel()->scoreNeededToComplete, userPm->userBalanceModel(), false, false);
    userPm->updateVisualUserScore(true, true);
}

// Changes the model but not the bar. The bar follows when the next step calls
// LevelUpRewards::moveBarOn.
void TableLevelUpTask::takeScore() { userPm->updateUserData(score, -1, false, false); }

BaccaratLevelUpTask::BaccaratLevelUpTask(Ref<BaccaratGameData> gameData)
    : TableLevelUpTask(BaccaratRoomPm::instance->levelNumberBeforeGame, BaccaratRoomPm::instance->levelNumberAfterGame)
{
    auto seat = gameData->getAppUser();
    // The score is copied when the task is created, so later changes to the seat don't affect the
    // celebration.
    score = seat->user->score;
}

BlackjackLevelUpTask::BlackjackLevelUpTask(Ref<BlackjackGameData> gameData)
    : TableLevelUpTask(BlackjackRoomPm::instance->levelNumberBeforeGame, gameData->getAppUser()->levelNumber)
{
    // Unlike the other two tables, this one takes the new level from the player's seat and not
    // from the room's model.
    auto seat = gameData->getAppUser();
    score = seat->user->score;
}

RouletteLevelUpTask::RouletteLevelUpTask(Ref<RouletteGameData> gameData)
    : TableLevelUpTask(RouletteRoomPm::instance->levelNumberBeforeGame, RouletteRoomPm::instance->levelNumberAfterGame)
{
    auto seat = gameData->getAppUser();
    score = seat->user->score;
}
