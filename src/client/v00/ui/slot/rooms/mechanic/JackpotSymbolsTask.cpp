/*
 * Finds the winning cells of the current spin through the subclass, then starts their symbols, a
 * sound and the banner together.
 */
#include "v00/ui/slot/rooms/mechanic/JackpotSymbolsTask.h"

#include "data/lobby/RoomState.h"
#include "data/slot/SymbolLocation.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

Ref<SymbolLocations> JackpotSymbolsTask::currentCells()
{
    auto result = SlotRoomManager::instance->currentRoomState()->getCurrentSpinResult();
    // findCells() must return null, not an empty list, if nothing was won: an empty list would
    // still start the task, with its sound and banner.
    return result ? findCells(result) : nullptr;
}

bool JackpotSymbolsTask::wantsToStart(Ref<ExecutionContext>) { return bool(currentCells()); }

void JackpotSymbolsTask::playSymbols(Ref<SymbolLocations> cells)
{
    for (auto cell : cells)
        if (auto symbol = SlotRoomManager::instance->slotReelsManager()->getReelSymbol(cell))
            symbol->gotoAndPlayIfExist("#Win_Jackpot");
}

void JackpotSymbolsTask::executeImpl(Ref<ExecutionContext> context)
{
    if (auto cells = currentCells()) {
        playSymbols(cells);
        SlotSoundPlayer::instance()->playSound(_soundRole);
        appendClipPlay(MechanicRoom::findStageClip("jackpotBanner"), "#Show", false);
    }
    // Runs last, because the banner's step has to be in the sequence before it starts.
    TaskSequence::executeImpl(context);
}
