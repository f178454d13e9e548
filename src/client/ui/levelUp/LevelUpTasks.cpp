#include "ui/levelUp/LevelUpTasks.h"

#include "Brand.h"
#include "GameSignals.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/HostVarsManager.h"
#include "data/baccarat/BaccaratGameData.h"
#include "data/blackjack/BlackjackGameData.h"
#include "data/roulette/RouletteGameData.h"
#include "data/user/Economy.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/levelUp/LevelUpPresentations.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/vip/VipPopups.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/flow/SpinResultProcessLog.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"

static constinit Log logger(LevelUpTaskBase::record);

LevelUpTaskBase::LevelUpTaskBase(int levelNumberBefore, int levelNumberAfter)
    : userPm(UserPm::instance), levelNumberBefore(levelNumberBefore), levelNumberAfter(levelNumberAfter)
{
}

bool LevelUpTaskBase::wantsToStart(Ref<ExecutionContext>)
{
    return HostVarsManager::getBoolean("level_up_test") || levelNumberBefore != levelNumberAfter;
}

void LevelUpTaskBase::executeImpl(Ref<ExecutionContext>)
{
    try {
        startFlow();
    } catch (const std::exception& error) {
        Text text = "Level Up Task Error: " + Error::from(error).stackText();
        logger.error(text);
        publishBalance();
        DebugMessagePopup::showBigPopup(text);
    }
    dispatchComplete();
}

void LevelUpTaskBase::startFlow()
{
    int levelNumber = userPm->userXpLevel()->levelNumber;
    logger.info(Text("Firing Level Up Event - Level Number is: ") + levelNumber);
    GameSignals::instance->leveledUp->dispatch(levelNumber);

    auto flow = make<TaskSequence>("LevelUp");
    flow->appendTask(createLevelUpXpBarTask());
    if (auto vip = VipLevelPm::instance; vip->isEnabled() && vip->levelUpNotificationNeeded) {
        flow->appendMethod({vip, &VipLevelPm::dispatchVipLevelChanged});
        flow->appendTask(make<VipLevelUpPopup>());
    }
    if (auto unlock = SharedMap::invoke("Clubs.createLevelUpUnlockTask", arrayOf(levelNumberAfter)).as<ITask>())
        flow->appendTask(unlock);
    processTasks(flow);
    // After such a spin nobody else shows the new balance.
    flow->getCompleteSignal()->addOnce({this, &LevelUpTaskBase::publishBalance});
    flow->getErrorSignal()->addOnce({this, &LevelUpTaskBase::publishBalance});
    flow->execute();
}

void LevelUpTaskBase::publishBalance()
{
    if (userPm == UserPm::instance)
        userPm->updateVisualBalanceFromModel();
}

Ref<ITask> LevelUpTaskBase::createLevelUpXpBarTask()
{
    if (HostVarsManager::getString("level_up_mode") == "popup")
        return make<LevelUpPopup>(userPm, levelNumberBefore, levelNumberAfter);
    if (Brand::Corvalle->isActive() || Brand::Orvanta->isActive() || Brand::WELKOR->isActive())
        return make<LevelUpXpBarParallelBonusesTask>(userPm, levelNumberBefore, levelNumberAfter);
    return make<LevelUpXpBarTask>(userPm, levelNumberBefore, levelNumberAfter);
}

// ---- Machines ----

SlotLevelUpTask::SlotLevelUpTask()
    : LevelUpTaskBase(SlotMachinePm::instance->levelNumberBeforeSpin(), SlotMachinePm::instance->levelNumberAfterSpin())
{
}

bool SlotLevelUpTask::wantsToStart(Ref<ExecutionContext> context)
{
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

// ---- Tables ----

void TableLevelUpTask::processTasks(Ref<TaskSequence> sequence)
{
    auto steps = make<TaskSequence>();
    steps->appendMethod({this, &TableLevelUpTask::fillXpBar});
    steps->appendFrameDelay(FULL_BAR_MILLIS);
    steps->appendMethod({this, &TableLevelUpTask::takeScore});
    sequence->prependTask(steps);
}

void TableLevelUpTask::fillXpBar()
{
    userPm->updateUserData(userPm->getCurrentLevel()->scoreNeededToComplete, userPm->userBalanceModel(), false, false);
    userPm->updateVisualUserScore(true, true);
}

void TableLevelUpTask::takeScore() { userPm->updateUserData(score, -1, false, false); }

BaccaratLevelUpTask::BaccaratLevelUpTask(Ref<BaccaratGameData> gameData)
    : TableLevelUpTask(BaccaratRoomPm::instance->levelNumberBeforeGame, BaccaratRoomPm::instance->levelNumberAfterGame)
{
    auto seat = gameData->getAppUser();
    score = seat->user->score;
}

BlackjackLevelUpTask::BlackjackLevelUpTask(Ref<BlackjackGameData> gameData)
    : TableLevelUpTask(BlackjackRoomPm::instance->levelNumberBeforeGame, gameData->getAppUser()->levelNumber)
{
    auto seat = gameData->getAppUser();
    score = seat->user->score;
}

RouletteLevelUpTask::RouletteLevelUpTask(Ref<RouletteGameData> gameData)
    : TableLevelUpTask(
          RouletteRoomPm::instance->levelNumberBeforeGame(), RouletteRoomPm::instance->levelNumberAfterGame())
{
    auto seat = gameData->getAppUser();
    score = seat->user->score;
}
