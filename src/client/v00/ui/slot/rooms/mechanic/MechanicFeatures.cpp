/*
 * Ties the extras of the mechanic machines to the room and its spins. The room owns the helper for
 * the cheering figures, and the spin handler asks it for a task when a win is shown. The jackpot's
 * task works from the room's current spin result instead, and reads it again at each stage.
 */
#include "v00/ui/slot/rooms/mechanic/ChiliMachines.h"
#include "v00/ui/slot/rooms/mechanic/JackpotSymbolsTask.h"

#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

// ---- Cheering a payout ----

Ref<ITask> ChiliPayoutHelper::getWinTask()
{
    // Each call builds a new sequence, so no win reuses the finished task of an earlier one.
    auto tasks = make<TaskSequence>();
    tasks->appendClipPlay(_clip, "#Win", false);
    return tasks;
}

void ChiliRoom::init()
{
    MechanicRoom::init();
    chiliPayoutHelper = make<ChiliPayoutHelper>(findStageClip("cheerers"));
}

void ChiliRoom::destroy()
{
    // Released before the base class tears the room down, so the helper doesn't keep its clip
    // beyond the room. No win task may be requested after this.
    chiliPayoutHelper = nullptr;
    MechanicRoom::destroy();
}

Ref<ITask> ChiliSpinHandler::getAdditionalTasks()
{
    if (machine.hook("getAdditionalTasks"))
        return replacedResult<Ref<ITask>>();
    return raceWithFrameAnimation(as<ChiliRoom>(MechanicRoom::instance)->chiliPayoutHelper->getWinTask());
}

void ChiliSpinHandler::appendOwnNoWinSteps(Ref<TaskSequence> tasks)
{
    tasks->appendMethod({this, &ChiliSpinHandler::playJackpotSymbols});
}

// ---- The symbols of a jackpot ----

Ref<SymbolLocations> JackpotSymbolsTask::currentCells()
{
    auto result = SlotRoomManager::instance->currentRoomState()->getCurrentSpinResult();
    // Null stands both for a missing spin result and for a spin without a jackpot.
    return result ? findCells(result) : nullptr;
}

bool JackpotSymbolsTask::wantsToStart(Ref<ExecutionContext>) { return bool(currentCells()); }

void JackpotSymbolsTask::playSymbols(Ref<SymbolLocations> cells)
{
    // A cell for which the reels return no symbol is skipped, and the others still play.
    for (auto cell : cells)
        if (auto symbol = SlotRoomManager::instance->slotReelsManager()->getReelSymbol(cell))
            symbol->gotoAndPlayIfExist("#Win_Jackpot");
}

void JackpotSymbolsTask::executeImpl(Ref<ExecutionContext> context)
{
    // The cells are looked up again here, since wantsToStart() doesn't keep them.
    if (auto cells = currentCells()) {
        playSymbols(cells);
        SlotSoundPlayer::instance()->playSound(_soundRole);
        appendClipPlay(MechanicRoom::findStageClip("jackpotBanner"), "#Show", false);
    }
    TaskSequence::executeImpl(context);
}
