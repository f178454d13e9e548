#pragma once

#include "common/tasks/AbstractTask.h"

class ContainerDimmer;
class RaraClip;
class SlotSpinButton;

// Points at the spin button, and completes when the player spins for the first time. Completes at once if the button
// has no clip "mobileSpinTutorial".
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
    // The player's click, which is executed when the hint has disappeared.
    Function<void()> _heldClick;
};
