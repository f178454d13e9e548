#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/reels/painters/UninstalledTask.h"

class ISlotReelsManager;

// Darkens the reels until it is uninstalled. The task itself completes at once.
class DimmerPainter : public AbstractTask, public virtual UninstalledTask {
    CLASS()
public:
    explicit DimmerPainter(Ref<ISlotReelsManager> slotReelsManager) : _slotReelsManager(std::move(slotReelsManager)) {}

    void uninstall() override;
    void cancel() override { uninstall(); }
    Text description() override { return "Dimmer Painter"; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<ISlotReelsManager> _slotReelsManager;
};
