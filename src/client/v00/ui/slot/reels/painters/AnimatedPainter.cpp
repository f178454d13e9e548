/*
 * Plays one symbol of a feature in the win layer and completes when its animation ends, or after a
 * delay if it has none. Completion leaves the symbol on the screen. uninstall() destroys the
 * playable and the delay, and then either removes the symbol or leaves that to a later
 * uninstallCallback(), for which the reference to the symbol is kept.
 */
#include "v00/ui/slot/reels/painters/AnimatedPainter.h"

#include "common/gui/ClipPlayable.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/FrameDelayTask.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeature.h"
#include "data/slot/SymbolId.h"
#include "platform/tween/Tween.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/data/slot/SymbolFrameLabel.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static Ref<ReelSymbolDefinition> definitionOf(Ref<SymbolId> symbolId)
{
    return SymbolBitmapRepository::getInstance()->getSymbolDefinitionById(symbolId);
}

AnimatedPainter::AnimatedPainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
    Ref<SpinResultFeature> spinResultFeature, bool moveToCenter, bool removeFromParentOnUninstall)
    : _slotReelsManager(slotReelsManager), _spinResult(spinResult), _feature(spinResultFeature),
      _moveToCenter(moveToCenter), _removeFromParentOnUninstall(removeFromParentOnUninstall)
{
}

Ref<SymbolLocation> AnimatedPainter::findCell() const
{
    // Goes outwards from reel 2, trying the left reel before the right one at the same distance.
    // If the feature has cells only on reels 1 and 3, the one on reel 1 is chosen.
    for (int reel : {2, 1, 3, 0, 4})
        if (auto cell = _feature->getSymbolLocationAtReel(reel))
            return cell;
    throw Error("Did not find any matching reel");
}

void AnimatedPainter::executeImpl(Ref<ExecutionContext>)
{
    auto cell = findCell();
    _playable = definitionOf(_spinResult->getSymbolIdAtLocation(cell))->createPlayable(SymbolFrameLabel::Win);
    _symbol = _playable->displayObject();
    GuiUtils::addChildAtLocation(
        _slotReelsManager->getWinPaintLayer(), _symbol, _slotReelsManager->getSymbolLocation(cell->reel, cell->line));
    // The move runs alongside the symbol's animation, and the task doesn't wait for it to end.
    if (auto center = _slotReelsManager->getCenterMiddleLocation(); _moveToCenter && !center->equals(cell)) {
        Point goal = _slotReelsManager->getSymbolLocation(center->reel, center->line);
        Tween::to(_symbol, 0.5, {{"x", goal.x}, {"y", goal.y}}, {Easing::backOut, 1});
    }
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::WinFreeSpins);

    if (_playable->hasLabel(SymbolFrameLabel::Win)) {
        // The listener is added before playback starts, so that the end can't be missed.
        _playable->animationComplete()->addOnce(this, &AnimatedPainter::dispatchComplete);
        _playable->gotoAndPlay(SymbolFrameLabel::Win);
        return;
    }
    _pause = make<FrameDelayTask>(1000);
    _pause->getCompleteSignal()->addOnce(this, &AnimatedPainter::dispatchComplete);
    _pause->execute();
}

void AnimatedPainter::uninstall()
{
    // Before executeImpl() has created a playable there is nothing to undo, so cancel() may be
    // called early.
    if (!_playable)
        return;
    _playable = DestroyUtils::destroy(_playable);
    _pause = DestroyUtils::destroy(_pause);
    if (_removeFromParentOnUninstall)
        uninstallCallback();
}

void AnimatedPainter::uninstallCallback() { GuiUtils::removeFromParent(_symbol); }
