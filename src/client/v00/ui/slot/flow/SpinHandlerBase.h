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

// What the flows of regular and of free spins share: the steps from which machines build the show of a result.
//
// The game waits for these flows, so a step that fails is logged and left out, and so are tasks that can't be built.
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
    // The free spin's, once there is one.
    PROPERTY virtual Ref<SpinResult> currentSpinResult();
    PROPERTY virtual Ref<SpinData> mainGameSpinData();

    // ---- The win ----
    // One among the playing sounds is stopped by the next spin.
    virtual void playSoundByWinScale(bool addToPlayingSounds = true);
    virtual Text getWinSoundRole();
    // A painter for each payout, the best one first.
    virtual Ref<ITask> createShowcaseSequence();
    virtual Ref<ITask> createToggleSequence();
    virtual Ref<ShowcaseWinFeaturePainter> createShowcaseTask(Ref<SpinResultFeature> spinResultFeature);
    virtual Ref<ToggleWinFeaturePainter> createToggleTask(Ref<SpinResultFeature> spinResultFeature);

    // ---- Features beside the machine; each task knows whether it has something to show ----
    // Without a list, all.
    virtual void addGameFeaturesTasks(Ref<TaskSequence> tasks, Ref<List<Ref<GameMetaFeature>>> metaFeatures = nullptr);
    virtual Ref<ITask> createFireJackpotWinTask();
    virtual Ref<ITask> createLingoJackpotWinTask();
    virtual Ref<ITask> createRaraJackpotTask();
    virtual Ref<ITask> createCashRaceTask();
    virtual Ref<ITask> createPlayerJourneyTask();
    // Null without the module that has the challenges.
    virtual Ref<ITask> createChallengeWinTask();
    virtual Ref<ITask> createMatchBoosterTask();

    // ---- For the two flows ----
    // What the function builds, set to go on after a failure; an empty sequence when it can't.
    static Ref<TaskSequence> buildSteps(Function<Ref<TaskSequence>()> build);
    // In seconds, by the room's GenericWinConfiguration. NaN, and logged, when that has none.
    static double findGenericTickupDuration(Ref<WinScale> winScale);
    // Whatever goes wrong; the name is for the log.
    static void destroySafely(Value object, Text name);
    Error notOverridden(Text operation) const;

private:
    Ref<ITask> createPayoutSequenceTask(
        Ref<Class> taskGroupClass, Function<Ref<ITask>(Ref<SpinResultFeature>)> createPainter);
    Ref<ITask> createGameFeatureTask(Ref<GameMetaFeature> feature);
};
