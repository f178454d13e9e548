#pragma once

#include "v00/ui/slot/flow/FreeSpinsHandlerDefault.h"

// The free spins of a machine that has none of its own, and is given some by the server. They are played on the strips
// of the main game.
class FreeSpinsHandler_NonFreeSpinsSlot : public FreeSpinsHandlerDefault {
    CLASS()
public:
    // The task that shows a win below a big one, made without arguments. Without one the payouts are toggled.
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
    Ref<TaskSequence> createWideFeaturesTaskSequence();
    void playBigWinSound();
    void restoreBackgroundSound();
    void tweenBackgroundVolume(double targetVolume);

    // NaN unless a big win has silenced the music.
    double freeSpinsBackgroundOriginalVolume = NaN;
    Ref<Class> _showcaseClass;
};
