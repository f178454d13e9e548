#pragma once

#include "v00/ui/slot/flow/FreeSpinsHandlerDefault.h"

// Runs free spins that the server gives to the player on a machine without free spins of its own. They use the reel
// strips of the main game.
class FreeSpinsHandler_NonFreeSpinsSlot : public FreeSpinsHandlerDefault {
    CLASS()
public:
    // The class of the task that displays a win smaller than a big one. It is created without arguments. If null, the
    // payouts are shown one after the other.
    PROPERTY Ref<Class> showcaseClass();
    PROPERTY void setShowcaseClass(Ref<Class> showcaseClass);

    void beforeSpinStarting(Ref<Signal<>> completeSignal) override;
    void clearCurrentResultFlow() override;

protected:
    Ref<ITask> getPreIntroductionTasks() override;
    void changeReelStripesToFreeSpins(bool) override {}
    void restoreFreeSpinsViewState() override;
    void gotoFreeSpinsContinue(Ref<Signal<>> completeSignal) override;

    Ref<TaskSequence> createNonCancellableTasks() override;
    Ref<TaskSequence> createWinTaskSequence() override;

    void endFreeSpinFeature() override;
    Ref<ITask> createFreeSpinsEndPopup() override;
    void changeReelStripesToMainGame() override {}

private:
    // Creates the tasks of the features that any machine can have, such as jackpots and challenges.
    Ref<TaskSequence> createWideFeaturesTaskSequence();
    void playBigWinSound();
    void restoreBackgroundSound();
    void tweenBackgroundVolume(double targetVolume);

    // The volume to restore after a big win has muted the background music; NaN if it isn't muted.
    double freeSpinsBackgroundOriginalVolume = NaN;
    Ref<Class> _showcaseClass;
};
