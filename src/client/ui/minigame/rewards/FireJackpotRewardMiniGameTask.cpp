/*
 * Credits a fire jackpot's prize and shows it, either with the room's own animation or with a
 * popup. The run ends in one of two ways: the sequence completes, or the room is destroyed first.
 * This task and the popup both pay through the static credit(), which keeps the rules for the
 * displayed balance in one place.
 */
#include "ui/minigame/rewards/FireJackpotRewardMiniGameTask.h"

#include "common/CommonSignals.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/TimeoutHelper.h"
#include "data/promotion/RewardPayloads.h"
#include "pm/UserPm.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/fireJackpot/FireJackpotRewardTaskFactory.h"
#include "ui/minigame/rewards/FireJackpotRewardMiniGameWinPopup.h"

void FireJackpotRewardMiniGameTask::credit(FireJackpotRewardMiniGameData& data, bool isShown)
{
    // Without reward data or a user there is nothing to credit, and the call has no effect.
    if (!data.rewardData || !UserPm::instance)
        return;
    data.rewardData->credit();
    // The model changes first and the display follows from it. Callers pass false while coins are
    // still flying to the balance.
    if (isShown)
        UserPm::instance->updateVisualBalanceFromModel();
}

void FireJackpotRewardMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<FireJackpotRewardMiniGameData>(data);
}

Ref<MiniGameData> FireJackpotRewardMiniGameTask::gameData() { return _data; }
void FireJackpotRewardMiniGameTask::grantImpl() { credit(*_data, true); }

void FireJackpotRewardMiniGameTask::startGameImpl()
{
    auto steps = createSteps();
    steps->appendTask(createRewardTask());
    steps->getCompleteSignal()->addOnce(this, &FireJackpotRewardMiniGameTask::completeQuietly);
    CommonSignals::roomDestroying->addOnce(this, &FireJackpotRewardMiniGameTask::onRoomLeft);
    steps->execute();
}

// The room's animations stop when the player leaves, so the task would never complete.
void FireJackpotRewardMiniGameTask::onRoomLeft()
{
    // Pays immediately, as the player won't see the end of the show. Completion is put off to a
    // later call, so that it doesn't happen in the middle of the signal's dispatch.
    grant();
    TimeoutHelper::invokeLater({this, &FireJackpotRewardMiniGameTask::completeQuietly}, 0);
}

Ref<ITask> FireJackpotRewardMiniGameTask::createRewardTask()
{
    // Outside a slot room the factory is null, and the popup is the only step. A room that can't
    // show this prize may still supply a reset task, which then runs after the popup.
    auto room = FireJackpotRewardTaskFactory::instance;
    if (auto show = room ? room->createTask(_data) : nullptr)
        return show;
    auto tasks = make<TaskSequence>();
    tasks->appendTask(make<FireJackpotRewardMiniGameWinPopup>(_data));
    if (auto reset = room ? room->createResetTask(_data) : nullptr)
        tasks->appendTask(reset);
    return tasks;
}
