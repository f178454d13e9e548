#pragma once

#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"

class TimeoutInfo;
class TaskSequence;
class RaraClip;
class ITask;
class SmartButton;

// Runs the free spins of the machine. Their introduction is the stage's clip "resizableAsset_Intro", which waits until
// the player presses its "startButton". Without the clip or the button, the free spins start immediately.
class FreeSpinsHandlerFish : public VideoFreeSpinsHandler {
    CLASS()
public:
    FreeSpinsHandlerFish() : VideoFreeSpinsHandler(MachineSpec::named("Fish")) {}
    void destroy() override;

protected:
    Ref<TaskSequence> createFreeSpinsIntroductionSequence() override;
    void beforeFreeSpinsIntroductionStarting() override;
    Ref<ITask> getPlayFreeSpinsTransitionTask() override;
    bool hasStartPopup() override;
    void restoreFreeSpinsViewState() override;
    Text gameFeaturesSequenceName() override { return "FreeSpinsHandlerFish.createWideFeaturesTaskSequence.tasks"; }
    void addOwnFeatureTasks(Ref<TaskSequence> tasks) override;
    void endFreeSpinFeature() override;
    void prepareGameForMainGame() override;

private:
    void playTransitionLoopSound();
    void makeTransVisible();
    void waitForButtonClick(Ref<Signal<>> completeSignal);
    void onStartButtonOver();
    void onStartButtonClicked();
    void fadeOutTransitionLoopSound();
    void onIntroOutroComplete();
    void releaseIntro();
    void performAfterTransition();

    Ref<RaraClip> intro;
    Ref<SmartButton> startButton;
    Ref<Signal<>> startButtonSignal;
    bool _wasStartPressed = false;
    Ref<TimeoutInfo> _loopTimeout;
};
