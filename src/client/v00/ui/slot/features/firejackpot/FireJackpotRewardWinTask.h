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

// Shows one of them: on the jackpot's dollar ball, and then as its kind asks. A jackpot without a view is left to
// its machine, which then also pays the reward.
class FireJackpotRewardWinTask : public AbstractTask {
    CLASS()
public:
    // Under which a reel symbol is told its cell.
    static constexpr const char* LOCATION_PROPERTY_KEY = "location";

    explicit FireJackpotRewardWinTask(Ref<FireJackpotRewardData> data);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    void cancel() override;

    // What any show of a progressive reward has: the count, the win with the reels dimmed, the popup, the reset.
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

    // ---- By kind ----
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
    // Each of them plays the first of the labels that it has.
    Ref<TaskRace> createSymbolsRace(Text operation, Text label, Text otherLabel, bool aboveDimmer);
    void installDimmer();
    void uninstallDimmer();
    void updateLedPanel();
    void idleLedPanel();
    void playBetFactorWinSound();
    void playMiniGameWinSound();
    void addToUserBalanceModel();
    void tickupWinAmount();

    // Both may be null.
    Ref<FireJackpotView> jackpotView() const;
    Ref<FireJackpotConfiguration> getConfiguration();

    Ref<TaskSequence> _tasks;
    Ref<FireJackpotRewardData> _fireJackpotRewardData;
    Ref<ISlotReelsManager> slotReelsManager;
    Ref<ISlotMainStage> _slotMainStage;
    bool _isDimming = false;
    // It is this task that pays the reward, also when it is cut short.
    bool _pays = false;
};
