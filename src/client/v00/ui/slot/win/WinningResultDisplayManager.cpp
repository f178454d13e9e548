/*
 * Runs each win display as a sequence framed by the room's start and stop signals, and keeps it in
 * a list until it ends or the room destroys it.
 */
#include "v00/ui/slot/win/WinningResultDisplayManager.h"

#include "com/kelvark/CoreUtils.h"
#include "common/tasks/TaskSequence.h"
#include "platform/log/Log.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotRoomSignals.h"

static constinit Log displayLogger(WinningResultDisplayManager::record);

void WinningResultDisplayManager::play(Ref<TaskSequence> sequence)
{
    sequence->prependMethod({slotRoomSignals->winDisplayStarting(), &Signal<>::dispatch});
    sequence->setName(Text("WinningResultDisplayManager (") + CoreUtils::getTimer2() + ")");
    sequence->setVerbose(true);
    sequence->setSkipsFailures(true);
    sequence->getCompleteSignal()->addOnce(this, &WinningResultDisplayManager::onSequenceCompleted);
    // Listed before execute(), so that onSequenceCompleted() can remove it even if it completes at
    // once.
    _playing->push(sequence);
    sequence->execute();
}

void WinningResultDisplayManager::onSequenceCompleted()
{
    // Removes by state, as the signal names no sequence. Displays that still run stay listed.
    std::erase_if(_playing->items(), [](auto& sequence) { return !sequence->isRunning(); });
    slotRoomSignals->winDisplayStopped()->dispatch(WinDisplayStopReason::SequenceCompleted);
}

void WinningResultDisplayManager::destroy()
{
    displayLogger.info("#$# Destroying");
    while (!_playing->isEmpty())
        _playing->pop()->destroy();
}
