#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/reels/painters/UninstalledTask.h"

class DisplayObject;
class IPlayable;
class ISlotReelsManager;
class SpinResult;
class SpinResultFeature;
class SymbolLocation;

// Plays the symbol of a feature that lies nearest to the middle reel, as when free spins are won. It stays there until
// it is uninstalled.
class AnimatedPainter : public AbstractTask, public virtual UninstalledTask {
    CLASS()
public:
    AnimatedPainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
        Ref<SpinResultFeature> spinResultFeature, bool moveToCenter = false, bool removeFromParentOnUninstall = true);

    void uninstall() override;
    // Takes away the symbol that uninstall() was told to leave.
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
    // Stands for the animation of a symbol that has none.
    Ref<ITask> _pause;
};
