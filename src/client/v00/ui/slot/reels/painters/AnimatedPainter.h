#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/reels/painters/UninstalledTask.h"

class DisplayObject;
class IPlayable;
class ISlotReelsManager;
class SpinResult;
class SpinResultFeature;
class SymbolLocation;

// Plays the animation of one symbol that belongs to a feature of the result, for example when free spins are won. It
// chooses the symbol nearest to the middle reel, which stays visible until the painter is uninstalled.
class AnimatedPainter : public AbstractTask, public virtual UninstalledTask {
    CLASS()
public:
    AnimatedPainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
        Ref<SpinResultFeature> spinResultFeature, bool moveToCenter = false, bool removeFromParentOnUninstall = true);

    void uninstall() override;
    // Removes the symbol if uninstall() has left it on the screen.
    void uninstallCallback();
    void cancel() override { uninstall(); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<SymbolLocation> findCell() const;

    Ref<ISlotReelsManager> _slotReelsManager;
    Ref<SpinResult> _spinResult;
    Ref<SpinResultFeature> _feature;
    const bool _moveToCenter, _removeFromParentOnUninstall;
    Ref<IPlayable> _playable;
    Ref<DisplayObject> _symbol;
    // The delay that replaces the animation if the symbol has none.
    Ref<ITask> _pause;
};
