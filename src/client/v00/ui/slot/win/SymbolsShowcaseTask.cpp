/*
 * Builds its two parallel steps in the constructor, from the spin result that is current at that
 * moment, so the task has to be created after the result has arrived.
 */
#include "v00/ui/slot/win/SymbolsShowcaseTask.h"

#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeature.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/painters/DimmerPainter.h"
#include "v00/ui/slot/reels/painters/IWinPainterHelper.h"
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"

SymbolsShowcaseTask::SymbolsShowcaseTask(Ref<ISlotReelsManager> slotReelsManager, Ref<SlotMachinePm> slotPm)
{
    auto result = slotPm->roomState()->getCurrentSpinResult();
    // The painter is given its symbols as a feature, so the winning symbols of all payouts are
    // gathered in one that exists only for this task.
    auto allPayouts = make<SpinResultFeature>();
    allPayouts->symbolLocations = result->getPayoutWinningSymbols();
    auto symbols = SlotRoomManager::instance->getWinPainterHelper()->createToggleWinFeaturePainter(
        slotReelsManager, result, false, true, 1000, allPayouts, nullptr);
    symbols->isPaintingWholeSymbols = true;
    appendParallel(make<DimmerPainter>(slotReelsManager), symbols);
}
