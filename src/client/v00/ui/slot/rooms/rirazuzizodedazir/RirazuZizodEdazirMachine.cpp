/*
 * Shifts stopped reels down by a line before the win is shown, in the data and on the screen. The
 * task rewrites the result for the affected reels at once, then plays an arrow and a movement for
 * one reel after the other, and finally refreshes the reels from the rewritten result. Cancelling
 * takes the same last step, so the reels end up with the same result either way. The room manager
 * also limits one symbol to landscape rooms.
 */
#include "v00/ui/slot/rooms/rirazuzizodedazir/RirazuZizodEdazirMachine.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constexpr double kNudgeSeconds = 0.45;
// Noted in a result, which is shown again after free spins.
static constexpr const char* kWasNudged = "wasNudged";

static Ref<ISlotReelsManager> openReels() { return SlotRoomManager::instance->slotReelsManager(); }

static Ref<SpinResult> resultOnReels() { return SlotRoomManager::instance->currentRoomState()->getCurrentSpinResult(); }

Ref<ReelSymbolDefinition> SlotRoomManagerRirazuZizodEdazir::createSymbolDefinition(
    Ref<SymbolId> symbolId, Text linkage, bool isPlain)
{
    // Outside landscape rooms this symbol gets no definition at all.
    if (symbolId == SymbolId::MatchBooster && !room()->isLandscape())
        return nullptr;
    return MechanicRoomManager::createSymbolDefinition(symbolId, linkage, isPlain);
}

Ref<SpinResultFeature> RirazuZizodEdazirNudgingReelsAnimationTask::findNudge()
{
    auto result = resultOnReels();
    if (!result || result->getLocalProperty(kWasNudged).toBoolean())
        return nullptr;
    return result->getGenericSpinResultFeature("Nudge");
}

void RirazuZizodEdazirNudgingReelsAnimationTask::executeImpl(Ref<ExecutionContext> context)
{
    if (auto nudge = findNudge()) {
        _result = resultOnReels();
        // Marked before anything moves, so that a task cancelled halfway can't shift the same
        // result a second time.
        _result->putLocalProperty(kWasNudged, true);
        for (auto cell : nudge->symbolLocations) {
            auto entering = SymbolId::findByName(nudge->getProperty(Text("reel") + cell->reel, ""));
            // A cell is skipped if its symbol is unknown or has no definition, or if its reel is
            // outside the result. The other reels still move.
            if (!entering || !SymbolBitmapRepository::getInstance()->containsSymbolDefinitionById(entering)
                || cell->reel < 0 || cell->reel >= _result->getReelCount())
                continue;
            nudgeResult(cell->reel, entering);
            appendAsyncTask({this, &RirazuZizodEdazirNudgingReelsAnimationTask::showArrow, cell});
            appendAsyncTask({this, &RirazuZizodEdazirNudgingReelsAnimationTask::moveReel, cell->reel});
        }
        appendMethod({this, &RirazuZizodEdazirNudgingReelsAnimationTask::settle});
    }
    TaskSequence::executeImpl(context);
}

void RirazuZizodEdazirNudgingReelsAnimationTask::nudgeResult(int reel, Ref<SymbolId> entering)
{
    for (int line = _result->getLineCount() - 1; line >= 0; --line)
        _result->setSymbolAt(reel, line, line > 0 ? _result->getSymbolId(reel, line - 1) : entering);
}

// It points longer at a reel that will win.
Ref<ITask> RirazuZizodEdazirNudgingReelsAnimationTask::showArrow(Ref<SymbolLocation> cell)
{
    // The arrow of the previous reel goes before a new one is made, so at most one is on the
    // reels.
    GuiUtils::removeFromParent(_arrow);
    _arrow = GuiUtils::createClip(MachineSpec::named("RirazuZizodEdazir").linkage("NudgeArrow"));
    _arrow->setName("nudgeArrow");
    GuiUtils::addChildAtLocation(
        openReels()->getReelsOverlayLayer(), _arrow, openReels()->getSymbolLocation(cell->reel, cell->line));
    auto pointing = make<TaskSequence>();
    pointing->appendClipPlay(_arrow, _isWin ? "#Win" : "#NoWin");
    return _step = pointing;
}

Ref<ITask> RirazuZizodEdazirNudgingReelsAnimationTask::moveReel(int reel)
{
    SlotSoundPlayer::instance()->playSound("Sound_NudgingAnimation");
    if (auto above = openReels()->getReelSymbolRL(reel, -1))
        above->changeSymbolId(
            SymbolBitmapRepository::getInstance()->getSymbolDefinitionById(_result->getSymbolId(reel, 0)));
    double way = openReels()->definition()->getSymbolPaddedHeight();
    auto moves = make<TaskRace>();
    // Includes the symbols just outside the window: with three lines, it covers -1 to 3.
    for (int line = -1; line <= _result->getLineCount(); ++line)
        if (auto symbol = openReels()->getReelSymbolRL(reel, line))
            moves->appendTween(Tween::to(symbol, kNudgeSeconds, {{"y", symbol->y() + way}}, {Easing::backOut}));
    return _step = moves;
}

// Runs at the end of the sequence and from cancel(). Both fields are emptied as they are read, so
// a second call does nothing.
void RirazuZizodEdazirNudgingReelsAnimationTask::settle()
{
    GuiUtils::removeFromParent(std::exchange(_arrow, nullptr));
    auto room = SlotRoomManager::instance;
    if (auto result = std::exchange(_result, nullptr); result && room && !room->duringDestroy())
        openReels()->refreshCurrentSpinResult(result);
}

void RirazuZizodEdazirNudgingReelsAnimationTask::cancel()
{
    TaskSequence::cancel();
    // The step has to stop before settle() refreshes the reels, or its tweens could go on moving
    // the symbols.
    if (auto step = std::exchange(_step, nullptr))
        step->cancel();
    settle();
}
