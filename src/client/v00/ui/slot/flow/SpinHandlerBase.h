#pragma once

#include "runtime/Runtime.h"

class GameMetaFeature;
class ISlotReelsManager;
class ITask;
class IWinningResultDisplayManager;
class ShowcaseWinFeaturePainter;
class SlotMachinePm;
class SlotRoomSignals;
class SpinData;
class SpinResult;
class SpinResultFeature;
class TaskSequence;
class ToggleWinFeaturePainter;
class UserPm;
class WinScale;

// The base of the handlers for regular spins and free spins: the steps from which machines build the display of a
// result. The game waits for these steps. So a task that fails or can't be created is logged and skipped.
class SpinHandlerBase : public Object {
    CLASS()
public:
    virtual Ref<ITask> createPresentationTask(
        bool shouldPerformFiveOfAKind = true, bool shouldPerformPaylinesIntro = true);

    INJECT Ref<ISlotReelsManager> slotReelsManager;
    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Ref<UserPm> userPm;
    INJECT Ref<IWinningResultDisplayManager> winDisplayManager;
    INJECT Ref<SlotRoomSignals> slotRoomSignals;

protected:
    // The result of the current free spin, or else that of the regular spin.
    PROPERTY virtual Ref<SpinResult> currentSpinResult();
    PROPERTY virtual Ref<SpinData> mainGameSpinData();

    // ---- The win ----
    // Plays the sound that suits the size of the win. If `addToPlayingSounds` is true, the next spin stops the sound.
    virtual void playSoundByWinScale(bool addToPlayingSounds = true);
    virtual Text getWinSoundRole();
    // createShowcaseSequence() and createToggleSequence() return a sequence with a task for each payout, the best one
    // first. The showcase presents the winning symbols, the toggle shows each payout with its amount.
    virtual Ref<ITask> createShowcaseSequence();
    virtual Ref<ITask> createToggleSequence();
    virtual Ref<ShowcaseWinFeaturePainter> createShowcaseTask(Ref<SpinResultFeature> spinResultFeature);
    virtual Ref<ToggleWinFeaturePainter> createToggleTask(Ref<SpinResultFeature> spinResultFeature);

    // ---- Features beside the machine. Each task does nothing if its feature has nothing to show ----
    // Adds the tasks that display `metaFeatures`, or by default those of all features that aren't part of the machine's
    // own game, such as jackpots and challenges. Skips features that were already added for the current spin.
    virtual void addGameFeaturesTasks(Ref<TaskSequence> tasks, Ref<List<Ref<GameMetaFeature>>> metaFeatures = nullptr);
    virtual Ref<ITask> createFireJackpotWinTask();
    virtual Ref<ITask> createLingoJackpotWinTask();
    virtual Ref<ITask> createRaraJackpotTask();
    virtual Ref<ITask> createCashRaceTask();
    virtual Ref<ITask> createPlayerJourneyTask();
    // Returns a task that shows what the spin has changed in the room's challenges, or null if the module with the
    // challenges isn't loaded.
    virtual Ref<ITask> createChallengeWinTask();
    virtual Ref<ITask> createMatchBoosterTask();

    // ---- The next spin ----
    // Every spin that starts by itself asks this first: automatic spins, respins and free spins. If a popup covers the
    // game, calls the function again later and returns true, so that no spin is paid or played unseen.
    bool isPostponed(Function<void()> tryAgain);
    // The timer that requests the next spin, or 0.
    unsigned _nextSpinTimer = 0;

    // ---- Helpers for the handlers ----
    // Returns the sequence that `build` creates, set to continue after a failure. Returns an empty sequence if `build`
    // fails.
    static Ref<TaskSequence> buildSteps(Function<Ref<TaskSequence>()> build);
    // Returns how long a win of this size is counted up, in seconds. If the room's GenericWinConfiguration doesn't
    // define it, logs an error and returns NaN.
    static double findGenericTickupDuration(Ref<WinScale> winScale);
    // Destroys the object. An error is only logged, with the object's name.
    static void destroySafely(Value object, Text name);
    Error notOverridden(Text operation) const;

private:
    Ref<ITask> createPayoutSequenceTask(
        Ref<Class> taskGroupClass, Function<Ref<ITask>(Ref<SpinResultFeature>)> createPainter);
    Ref<ITask> createGameFeatureTask(Ref<GameMetaFeature> feature);
};
