/*
 * Keeps the feature of the latest spin result and gives a badge to the result symbols that land on
 * its cells. The signal for the result has to come before the reels ask to decorate its symbols,
 * because decorate() uses the stored feature.
 */
#include "v00/ui/slot/features/CellBadgeDecorator.h"

#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeature.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStrip.h"
#include "v00/ui/slot/reels/ReelSymbol.h"

CellBadgeDecorator::CellBadgeDecorator() : lineCount(SlotRoomManager::instance->slotReelsManager()->getLineCount())
{
    SlotRoomSignals::instance->spinResultArrived()->add(this, &CellBadgeDecorator::onSpinResultArrived);
}

void CellBadgeDecorator::onSpinResultArrived()
{
    auto result = SlotMachinePm::instance->roomState()->getCurrentSpinResult();
    _feature = result ? findFeature(result) : nullptr;
}

void CellBadgeDecorator::decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip)
{
    if (symbolSource != ReelViewConstants::RESULT || !_feature)
        return;
    int line = resultStrip->lastPoppedResultIndex() + 1;
    if (line < 0 || line >= lineCount)
        return;
    // Searches from the end and stops at the first match, so a cell listed twice gets one badge,
    // with the later index.
    for (int index = _feature->symbolCount(); index-- > 0;)
        if (auto cell = _feature->getSymbolLocation(index);
            cell && cell->reel == reelSymbol->reelNumber && cell->line == line)
            return addBadge(reelSymbol, _feature, index);
}

void CellBadgeDecorator::destroy()
{
    if (auto arrived = SlotRoomSignals::instance->spinResultArrived())
        arrived->remove(this, &CellBadgeDecorator::onSpinResultArrived);
    _feature = nullptr;
}
