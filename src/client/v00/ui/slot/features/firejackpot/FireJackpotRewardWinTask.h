#pragma once

#include "common/tasks/AbstractTask.h"

class FireJackpotConfiguration;
class FireJackpotRewardData;
class FireJackpotView;
class IDollarBallView;
class ISlotMainStage;
class ISlotReelsManager;
class ProgressiveFireJackpotRewardView;
class ReelSymbol;
class TaskRace;
class TaskSequence;

// Displays one reward of a fire jackpot that was won: first on the jackpot's small slot machine, then in the way that
// suits the reward's type. If the jackpot has no view, the machine displays and pays the reward instead.
class FireJackpotRewardWinTask : public AbstractTask {
    CLASS()
public:
    // The property in which each reel symbol stores its location.
    static constexpr const char* LOCATION_PROPERTY_KEY = "location";

    explicit FireJackpotRewardWinTask(Ref<FireJackpotRewardData> data);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

    // Appends the steps that all progressive rewards share: counting up the amount, the task `win`, the popup, and the
    // reset.
    void appendProgressiveSteps(Ref<TaskSequence> tasks, Ref<ProgressiveFireJackpotRewardView> view, Ref<ITask> win);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void notifyTaskStarted();
    void disableTitle();
    void enableTitle();
    void notifyTaskCompleted();
    void onComplete();
    void dispose();

    // ---- Tasks for each type of reward ----
    Ref<ITask> createDollarBallWinTask();
    Ref<IDollarBallView> findDollarBallView(Ref<FireJackpotView> fireJackpotView);
    Ref<ITask> createBetFactorTask();
    void markResultIfWholeWin();
    Ref<ITask> createMiniGameTask();
    Ref<ITask> createPlayerProgressiveJackpotTask();
    Ref<ITask> createBetProgressiveJackpotTask();
    Ref<ITask> createProgressiveTask(Text operation, Text symbolLabel);

    // ---- Steps ----
    Ref<List<Ref<ReelSymbol>>> findZedSymbols();
    // Returns a task in which all jackpot symbols play `label`, or `otherLabel` if they don't have it.
    Ref<TaskRace> createSymbolsRace(Text operation, Text label, Text otherLabel, bool aboveDimmer);
    void installDimmer();
    void uninstallDimmer();
    void updateLedPanel();
    void idleLedPanel();
    void playBetFactorWinSound();
    void playMiniGameWinSound();
    void addToUserBalanceModel();
    void tickupWinAmount();

    // The jackpot's view in the room, and the settings of its art. Both may be null.
    Ref<FireJackpotView> jackpotView() const;
    Ref<FireJackpotConfiguration> getConfiguration();

    Ref<TaskSequence> _tasks;
    Ref<FireJackpotRewardData> _fireJackpotRewardData;
    Ref<ISlotReelsManager> slotReelsManager;
    Ref<ISlotMainStage> _slotMainStage;
    bool _isDimming = false;
    // True if this task has to pay the reward, even if it is cancelled.
    bool _pays = false;
};
