/*
 * Fills in steps of the free spins flow: the animation of the symbols that won them, the step
 * after a spin without a win, and the time a win counts up. The base class calls them, and the
 * animation reports its end through a signal.
 */
#include "v00/ui/slot/flow/FreeSpinsHandlerDefault.h"

#include "common/tasks/TaskSequence.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/painters/SpinResultFeatureUtils.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/win/WinningResultDisplayManager.h"

void FreeSpinsHandlerDefault::playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal)
{
    // Free spins that are a gift have no symbols on the reels.
    auto feature = regularSpinResult()->feature<FreeSpinsSpinResultFeature>();
    if (!feature || feature->symbolCount() == 0) {
        // Dispatched even with nothing to animate, because the caller waits for it.
        completeSignal->dispatch();
        return;
    }
    auto display = createWinDisplayHelper();
    if (SpinResultFeatureUtils::isPartOfBetLine(feature))
        display->installIntroduction(feature);
    display->installAnimatedPainter(feature, true);
    display->addCompleteSignal(completeSignal);
    winDisplayManager->play(display->getSequence());
}

Ref<TaskSequence> FreeSpinsHandlerDefault::createNoWinTaskSequence()
{
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &FreeSpinsHandlerDefault::updateSpinsLeftLabel});
    return tasks;
}

double FreeSpinsHandlerDefault::winTickupDuration()
{
    // Indexed by the order of the win scale, which must be from 0 to 7: order 2 gives 3 seconds,
    // order 4 gives 5.
    static constexpr double kSecondsByWinScale[] = {0, 1, 3, 3, 5, 5, 5, 5};
    auto winScale = computeWinScaleForTickupDuration();
    // NaN means that there is no generic duration, so a generic 0 still takes precedence over the
    // table.
    double generic = SlotRoomManager::instance->hasGenericWin() ? findGenericTickupDuration(winScale) : NaN;
    return std::isnan(generic) ? kSecondsByWinScale[winScale->order()] : generic;
}

Ref<WinScale> FreeSpinsHandlerDefault::computeWinScaleForTickupDuration()
{
    return freeSpinsData()->spinData->getWinScale();
}
