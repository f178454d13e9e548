/*
 * Finds a rectangular zone of cells in the spin result and shows it as one great symbol. A task
 * puts the zone's clip on a layer above the reels, and once all reels have stopped, the clip
 * becomes the content of the reel symbol in the zone's upper left cell. The layer is emptied
 * before each spin, so that no clip of an earlier spin is taken for the current one. Hooks of the
 * machine can replace several of these steps.
 */
#include "v00/ui/slot/rooms/buffalo/BuffaloMachine.h"

#include "common/gui/GuiUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void BuffaloRoom::init()
{
    MachineRoom::init();
    matrixZoneLayer = make<Container>();
    reels()->getReelsOverlayLayer()->addChild(matrixZoneLayer);
}

Ref<BuffaloMatrixZoneData> BuffaloMatrixZoneData::getData()
{
    auto result = MachineRoom::state()->getCurrentSpinResult();
    auto feature = result ? result->getGenericSpinResultFeature("MatrixZone") : nullptr;
    if (!feature || feature->symbolLocations->isEmpty())
        return nullptr;
    auto cells = feature->symbolLocations->items();
    auto [left, right] = std::ranges::minmax(cells, {}, [](auto& cell) { return cell->reel; });
    auto [top, bottom] = std::ranges::minmax(cells, {}, [](auto& cell) { return cell->line; });
    auto zone = make<BuffaloMatrixZoneData>();
    zone->reelSymbolLocation = make<SymbolLocation>(left->reel, top->line);
    zone->reelCount = right->reel - left->reel + 1;
    zone->lineCount = bottom->line - top->line + 1;
    return zone;
}

bool BuffaloMatrixZoneData::hasSymbolOutOfZone(Ref<SymbolLocations> cells)
{
    auto zone = getData();
    // Without a zone, every cell counts as outside. An empty list gives false in either case.
    return std::ranges::any_of(cells->items(), [&](auto& cell) { return !zone || !zone->contains(cell); });
}

bool BuffaloMatrixZoneData::contains(Ref<SymbolLocation> cell) const
{
    int reel = cell->reel - reelSymbolLocation->reel, line = cell->line - reelSymbolLocation->line;
    return reel >= 0 && reel < reelCount && line >= 0 && line < lineCount;
}

bool BuffaloMatrixZoneTask::wantsToStart(Ref<ExecutionContext>) { return bool(BuffaloMatrixZoneData::getData()); }

void BuffaloMatrixZoneTask::executeImpl(Ref<ExecutionContext> context)
{
    // Used without a check for null, so the task must run only if wantsToStart() has agreed for
    // the same result.
    auto zone = BuffaloMatrixZoneData::getData();
    auto room = BuffaloRoom::instance();
    // A zone of 3 reels and 2 lines needs a clip named "MatrixZone3x2".
    auto clip = room->createClip(Text("MatrixZone") + zone->reelCount + "x" + zone->lineCount);
    GuiUtils::addChildAtLocation(room->matrixZoneLayer, clip,
        room->reels()->getSymbolLocation(zone->reelSymbolLocation->reel, zone->reelSymbolLocation->line));
    SlotSoundPlayer::instance()->playSound("BuffaloWinSound");
    // Must be appended before the base class executes the sequence.
    appendClipPlay(clip, "#Show");
    TaskSequence::executeImpl(context);
}

// A spin that was refused has left its zone.
void ReelsManagerBuffalo::beforeSpin() { GuiUtils::removeAll(BuffaloRoom::instance()->matrixZoneLayer); }

bool ReelsManagerBuffalo::isSpecialReel(int reelNumber)
{
    // A hook that returns a value decides alone, even if the value is false.
    if (auto replaced = notifyAspect<bool>(machine.hook("isFreeSpinsSymbolOnReel"), reelNumber))
        return *replaced;
    return BuffaloMatrixZoneData::hasSymbolOutOfZone(specialCells(reelNumber));
}

Ref<ITask> ReelsManagerBuffalo::createPreStopTask()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("createPreStopTask")))
        return *replaced;
    return make<BuffaloMatrixZoneTask>();
}

void ReelsManagerBuffalo::performOnAllReelsStopped(bool stoppedOnQuickStop)
{
    if (notifyAspect(machine.hook("performOnAllReelsStopped"), stoppedOnQuickStop))
        return;
    VideoReelsManager::performOnAllReelsStopped(stoppedOnQuickStop);
    auto zone = BuffaloMatrixZoneData::getData();
    auto layer = BuffaloRoom::instance()->matrixZoneLayer;
    // Without a clip on the layer there is nothing to hand over, even if the result has a zone.
    if (!zone || layer->numChildren() == 0)
        return;
    auto symbol = getReelSymbol(zone->reelSymbolLocation);
    GuiUtils::moveToFront(symbol);
    auto clip = layer->getChildAt(0);
    symbol->changeContent(clip);
    auto paying = _spinResult->getPayoutWinningSymbols();
    // If no paying cell lies in the zone, the great symbol simply stays.
    if (std::ranges::none_of(paying->items(), [&](auto& cell) { return zone->contains(cell); }))
        return;
    // A win shows the symbols of one line after the other, and would put single wilds upon the great one. So it gives
    // way to them.
    symbol->addChildAt(symbol->symbolDef->asBitmap(), 0);
    // The single symbol was added at index 0, below the clip, and so appears as the clip fades.
    // The fade ends 0.9 after this call: 0.6 of delay and 0.3 of tween.
    Tween::to(clip, 0.3, {{"alpha", 0}})->delay(0.6);
}
