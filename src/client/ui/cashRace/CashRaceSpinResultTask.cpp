/*
 * Gives every view of the room's races one CashRaceSpinTask in that view's own queue, and
 * completes once the last of these tasks has completed.
 */
#include "ui/cashRace/CashRaceSpinResultTask.h"

#include "common/tasks/TaskExecutionQueue.h"
#include "pm/cashRace/SlotRoomCashRacePm.h"
#include "ui/cashRace/CashRaceView.h"
#include "ui/cashRace/CashRaceViewManager.h"
#include "v00/ui/slot/SlotRoomManager.h"

bool CashRaceSpinResultTask::wantsToStart(Ref<ExecutionContext>)
{
    return CashRaceViewManager::instance && CashRaceViewManager::instance->views();
}

void CashRaceSpinResultTask::executeImpl(Ref<ExecutionContext>)
{
    // The extra one stands for executeImpl() itself, so updates that complete while the loop still
    // runs can't finish the task early. With two views, 1 + 2 calls of onViewUpdated() are needed;
    // without any update, the call after the loop completes the task.
    _updatesLeft = 1;
    // A poll must not reveal results before the reels have shown them, nor interrupt the reels.
    if (wantsToStart() && (sourceIsSpin || SlotRoomManager::instance->isMainGameStateIdle()))
        for (auto view : CashRaceViewManager::instance->views()->copy()) {
            auto game = SlotRoomCashRacePm::instance->getGameDataByDefinition(view->gameDefinitionId());
            auto update = make<CashRaceSpinTask>(view, game, sourceIsSpin);
            ++_updatesLeft;
            update->getCompleteSignal()->addOnce(this, &CashRaceSpinResultTask::onViewUpdated);
            view->updateQueue()->enqueueTask(update);
        }
    onViewUpdated();
}

void CashRaceSpinResultTask::onViewUpdated()
{
    if (--_updatesLeft > 0)
        return;
    if (auto room = SlotRoomCashRacePm::instance)
        room->scheduleNextDataPolling();
    dispatchComplete();
}
