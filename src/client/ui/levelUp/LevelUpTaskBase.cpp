/*
 * Runs the celebration of a new level as a sequence that outlives the task itself. The task starts
 * the sequence and reports completion at once, even after an exception. The sequence holds the
 * steps of the subclass, the XP bar or popup, then VIP and club steps, and it publishes the
 * balance when it ends or fails.
 */
#include "ui/levelUp/LevelUpTaskBase.h"

#include "Brand.h"
#include "GameSignals.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/HostVarsManager.h"
#include "data/user/Economy.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/levelUp/LevelUpPresentations.h"
#include "ui/levelUp/LevelUpXpBarTask.h"
#include "ui/vip/VipPopups.h"

static constinit Log logger(LevelUpTaskBase::record);

LevelUpTaskBase::LevelUpTaskBase(int levelNumberBefore, int levelNumberAfter)
    : userPm(UserPm::instance), levelNumberBefore(levelNumberBefore), levelNumberAfter(levelNumberAfter)
{
}

bool LevelUpTaskBase::wantsToStart(Ref<ExecutionContext>)
{
    // Any difference counts here, even a lower level. LobbyLevelUpTask replaces this test with a
    // stricter one.
    return HostVarsManager::getBoolean("level_up_test") || levelNumberBefore != levelNumberAfter;
}

void LevelUpTaskBase::executeImpl(Ref<ExecutionContext>)
{
    try {
        startFlow();
    } catch (const std::exception& error) {
        Text text = "Level Up Task Error: " + Error::from(error).stackText();
        logger.error("{0}", text);
        // The sequence may not have got as far as its signals, so the balance is published here
        // too.
        publishBalance();
        DebugMessagePopup::showBigPopup(text);
    }
    dispatchComplete();
}

void LevelUpTaskBase::startFlow()
{
    // Set before anything can fail, because LobbyLevelUpTask takes this number as its starting
    // level and would otherwise celebrate the same level again.
    userPm->celebratedLevelNumber = levelNumberAfter;
    int levelNumber = userPm->userXpLevel()->levelNumber;
    logger.info("Firing Level Up Event - Level Number is: {0}", levelNumber);
    GameSignals::instance->leveledUp->dispatch(levelNumber);

    auto flow = make<TaskSequence>("LevelUp");
    flow->appendTask(createLevelUpXpBarTask());
    if (auto vip = VipLevelPm::instance; vip->isEnabled() && vip->levelUpNotificationNeeded) {
        flow->appendMethod({vip, &VipLevelPm::dispatchVipLevelChanged});
        flow->appendTask(make<VipLevelUpPopup>());
    }
    if (auto unlock = SharedMap::invoke("Clubs.createLevelUpUnlockTask", arrayOf(levelNumberAfter)).as<ITask>())
        flow->appendTask(unlock);
    // Called after the other steps have been added, so a subclass must prepend its own steps to
    // get them in front of the XP bar.
    processTasks(flow);
    // After a spin with a new level, nothing else updates the displayed balance.
    flow->getCompleteSignal()->addOnce(this, &LevelUpTaskBase::publishBalance);
    flow->getErrorSignal()->addOnce(this, &LevelUpTaskBase::publishBalance);
    flow->execute();
}

void LevelUpTaskBase::publishBalance()
{
    // The sequence can outlast the user model it began with. A model that has been replaced must
    // not update the display.
    if (userPm == UserPm::instance)
        userPm->updateVisualBalanceFromModel();
}

Ref<ITask> LevelUpTaskBase::createLevelUpXpBarTask()
{
    // The launch value goes first: "popup" gives the popup in every edition.
    if (HostVarsManager::getString("level_up_mode") == "popup")
        return make<LevelUpPopup>(userPm, levelNumberBefore, levelNumberAfter);
    if (Brand::Corvalle->isActive() || Brand::Orvanta->isActive() || Brand::WELKOR->isActive())
        return make<LevelUpXpBarParallelBonusesTask>(userPm, levelNumberBefore, levelNumberAfter);
    return make<LevelUpXpBarTask>(userPm, levelNumberBefore, levelNumberAfter);
}
