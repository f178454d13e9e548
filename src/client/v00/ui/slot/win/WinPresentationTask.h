#pragma once

#include "common/tasks/AbstractTask.h"

class ISlotReelsManager;
class SlotMachinePm;
class TaskSequence;
class WinScale;

// Opens the show of a win: its lines are drawn one by one, and a line across all reels is celebrated. A click on the
// spin button skips it. After a big win the reels stay dimmed.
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
    // Null unless it runs.
    Ref<TaskSequence> _tasks;
    bool _uninstalling = false;
};
