#pragma once

#include "v00/ui/slot/SlotMainStage.h"

// The main stage on phones and tablets, where nothing stands beside the machine.
class SlotMainStageMobile : public SlotMainStage {
    CLASS()
public:
    Ref<ITask> createMainGameControlsVisibilityTask(
        bool visible, bool animate, Ref<Signal<>> completeSignal = nullptr) override;
};
