#pragma once

#include "common/tasks/AbstractTask.h"

class ISlotReelsManager;
class RaraClip;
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

// Celebrates a payout with a cell on every reel, however many the machine has.
class FiveOfAKindTask : public AbstractTask {
    CLASS()
public:
    FiveOfAKindTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void playSound();
    void onTaskComplete();
    void dispose();

    Ref<SlotMachinePm> _slotPm;
    Ref<ISlotReelsManager> _slotReelsManager;
    Ref<RaraClip> _clip;
    Ref<TaskSequence> _tasks;
};

// Draws the lines of all payouts, the best one first, and leaves them there.
class PaylinesIntroTask : public AbstractTask {
    CLASS()
public:
    PaylinesIntroTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    // So many lines are only told apart on dark reels.
    bool shouldInstallDimmer();
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void playSound(int position, int lineCount);
    void showLine(int betLineNumber, int position);
    void onTaskComplete();

    Ref<SlotMachinePm> _slotPm;
    Ref<ISlotReelsManager> _slotReelsManager;
    Ref<TaskSequence> _tasks;
};
