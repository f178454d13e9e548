/*
 * Builds the task that displays one payout: a dimmer, the payline and the animated symbols,
 * executed together and then uninstalled. The factory keeps no state and reads the room, the reels
 * and the current result anew on each call. The caller gets a sequence that hasn't been started.
 */
#include "v00/ui/slot/reels/painters/paintHandlers/AbstractPayoutShoggleAnimationFactoryTask.h"

#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResultFeature.h"
#include "data/slot/SpinResultFeatures.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/painters/DimmerPainter.h"
#include "v00/ui/slot/reels/painters/IWinPainterHelper.h"
#include "v00/ui/slot/reels/painters/PaylinePainter.h"
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"

Ref<ITask> AbstractPayoutShoggleAnimationFactoryTask::createAnimationTask(Ref<PayoutShoggleTask>, int)
{
    // The class isn't abstract in C++, so a subclass without an override fails only here, when a
    // payout is to be displayed.
    throw Error("You must override 'createAnimationTask' in (" + toString() + ")");
}

Ref<ITask> PayoutLineAnimationFactory::createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex)
{
    auto room = SlotRoomManager::instance;
    auto reels = room->slotReelsManager();
    auto result = room->currentRoomState()->getCurrentSpinResult();
    auto payout = payoutShoggleTask->getCurrentPayout(currentIndex);

    auto painters = make<WinDisplayHelper::Painters>();
    painters->push(make<DimmerPainter>(reels));
    painters->push(make<PaylinePainter>(reels->reelsFrameView()->paylinesView(), payout->betLineNumber, currentIndex));
    auto symbols =
        room->getWinPainterHelper()->createToggleWinFeaturePainter(reels, result, false, true, 1000, payout, nullptr);
    // This has to be set before the sequence runs, because the painter does its work then.
    symbols->isPaintingWholeSymbols = true;
    painters->push(symbols);
    // The helper serves only to build the two groups for the painters.
    auto display = make<WinDisplayHelper>(reels, SlotMachinePm::instance, result);
    display->installPainters(painters, "payout");
    return display->getSequence();
}
