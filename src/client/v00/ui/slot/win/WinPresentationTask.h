#pragma once

#include "common/tasks/AbstractTask.h"

class ISlotReelsManager;
class SlotMachinePm;
class TaskSequence;
class WinScale;

// Starts the display of a win: shows its lines one by one, and celebrates a line across all reels. A click on the spin
// button skips this. After a big win, the reels stay dark.
class WinPresentationTask : public AbstractTask {
    CLASS()
public:
    WinPresentationTask(bool shouldPerformFiveOfAKind, bool shouldPerformPaylinesIntro);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<ITask> createParts();
    void hijackSpinButton();
    void updateMessageAreaText();
    void onSpinButtonClicked();
    void installDimmer();
    void uninstallDimmer();
    void onTaskComplete();
    void dispose();

    const bool _shouldPerformFiveOfAKind, _shouldPerformPaylinesIntro;
    Ref<SlotMachinePm> _slotPm;
    Ref<ISlotReelsManager> _slotReelsManager;
    Ref<WinScale> _winScale;
    // The steps of the display. Null unless the task is running.
    Ref<TaskSequence> _tasks;
    bool _uninstalling = false;
};
