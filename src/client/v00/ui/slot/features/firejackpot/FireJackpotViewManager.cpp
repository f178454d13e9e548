/*
 * Keeps one view for each active fire jackpot that has a package for the room, and answers lookups
 * and mini-game task requests from that list. processClip() fills the list, so lookups made
 * earlier find nothing. Reward lookups go by jackpot id first, then by name within that view. Both
 * task builders start from findViewOfGame(), whose casts turn other kinds of reward into null.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/promotion/RewardPayloads.h"
#include "starpak/ui/RaraClip.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardWinTask.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/features/firejackpot/dollarBall/DollarBallSlotMachine.h"

void FireJackpotViewManager::processClip(Ref<RaraClip>)
{
    auto model = SlotRoomFireJackpotPm::instance;
    if (!model)
        return;
    // The view is constructed even for an inactive jackpot, but && then skips init() and the view
    // is dropped. A view whose package is still loading is kept, to be completed later through
    // initOnPakLoaded().
    for (auto& jackpot : presentIn(model->fireJackpots()))
        if (auto view = make<FireJackpotView>(jackpot); model->isJackpotActive(jackpot) && view->init())
            _views->push(view);
}

void FireJackpotViewManager::destroy()
{
    // A newer manager may have registered itself since init(), and its registration must survive
    // this one's end.
    if (FireJackpotRewardTaskFactory::instance.object() == this)
        FireJackpotRewardTaskFactory::instance = nullptr;
    // The list is swapped out first, so a lookup made while the views are being destroyed finds an
    // empty list.
    DestroyUtils::destroyAll(std::exchange(_views, make<List<Ref<FireJackpotView>>>()));
}

Ref<FireJackpotView> FireJackpotViewManager::findJackpotViewById(double fireJackpotId)
{
    return firstIn(_views, [&](auto& view) { return view.fireJackpot()->id == fireJackpotId; });
}

Ref<FireJackpotView> FireJackpotViewManager::findJackpotViewByJackpotProgramName(Text programName)
{
    return firstIn(_views, [&](auto& view) { return view.fireJackpot()->programName == programName; });
}

Ref<FireJackpotRewardView> FireJackpotViewManager::findRewardViewByRewardProgramNameAndFireJackpotId(
    Text programName, double fireJackpotId)
{
    auto view = findJackpotViewById(fireJackpotId);
    return view ? view->findRewardViewByProgramName(programName) : nullptr;
}

Ref<FireJackpotConfiguration> FireJackpotViewManager::findJackpotConfigurationById(double fireJackpotId)
{
    auto view = findJackpotViewById(fireJackpotId);
    // This is also null while the jackpot's package isn't loaded, which makes createTask() return
    // null too.
    return view ? view->fireJackpotConfiguration() : nullptr;
}

Ref<PlayerProgressiveJackpotFireJackpotView> FireJackpotViewManager::findViewOfGame(
    Ref<FireJackpotRewardMiniGameData> gameData)
{
    auto won = as<PlayerProgressiveJackpotFireJackpotRewardData>(gameData->rewardData);
    if (!won)
        return nullptr;
    return as<PlayerProgressiveJackpotFireJackpotView>(
        findRewardViewByRewardProgramNameAndFireJackpotId(won->programName, won->fireJackpotId));
}

Ref<ITask> FireJackpotViewManager::createTask(Ref<FireJackpotRewardMiniGameData> gameData)
{
    auto view = findViewOfGame(gameData);
    auto won = gameData->rewardData;
    auto configuration = view ? findJackpotConfigurationById(won->fireJackpotId) : nullptr;
    if (!configuration || !configuration->shouldShowWinOnRewardView(won->programName))
        return nullptr;
    auto tasks = make<TaskSequence>();
    tasks->setSkipsFailures(true);
    // The win task isn't run itself here; it only adds its steps to this sequence.
    make<FireJackpotRewardWinTask>(won)->appendProgressiveSteps(tasks, view, view->getWinTask());
    return tasks;
}

// Doesn't consult the configuration, so a reward can be reset even where createTask() declines to
// show the win.
Ref<ITask> FireJackpotViewManager::createResetTask(Ref<FireJackpotRewardMiniGameData> gameData)
{
    auto view = findViewOfGame(gameData);
    if (!view)
        return nullptr;
    auto tasks = make<TaskSequence>();
    tasks->appendTask(view->getResetTask());
    return tasks;
}
