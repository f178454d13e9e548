#pragma once

#include "common/tasks/AbstractTask.h"

class ContainerDimmer;
class RaraClip;
class SlotSpinButton;

// Points at the spin button, and completes with the player's first spin. Where the button has no
// "mobileSpinTutorial", it completes at once.
class SpinTheReelsTutorialTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onSpinClicked(Function<void()> click);
    void hideHint();
    void onHintHidden();

    Ref<SlotSpinButton> _spinButton;
    Ref<RaraClip> _hint;
    Ref<ContainerDimmer> _dimmer;
    // Waits until the hint is gone.
    Function<void()> _heldClick;
};
