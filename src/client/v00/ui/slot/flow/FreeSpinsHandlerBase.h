#pragma once

#include "gameBase/IocBean.h"
#include "v00/ui/slot/flow/IFreeSpinsHandler.h"
#include "v00/ui/slot/flow/SpinHandlerBase.h"

class FreeSpinsData;
class FreeSpinsStartPopup;
class ISlotMainStage;
class RoomState;
class SlotRoomLeaderboardPm;
class SlotRoomManagerBase;
class SlotRoomRaraJackpotPm;
class SoundDefinition;
class TimeoutInfo;
class WinDisplayHelper;

// Plays free spins: their introduction, one spin after the other without a touch of the player's, and their end. A
// machine supplies the sequence for a win, and may replace any step. Delays are in milliseconds.
class FreeSpinsHandlerBase : public SpinHandlerBase, public virtual IFreeSpinsHandler, public virtual IocBean {
    CLASS(scriptable)
public:
    // Null outside a slot room.
    static inline Ref<FreeSpinsHandlerBase> instance;

    void iocInit() override { instance = this; }
    void iocDestroy() override { destroy(); }
    virtual void destroy();

    void restoreState() override;
    void clearCurrentResultFlow() override;
    void beforeSpinStarting(Ref<Signal<>> completeSignal) override;
    void onSpinStarted() override;
    void onSpinEnded() override;
    void completeFreeSpins() override;
    void stop() override;

    // Without a result, for the current one.
    virtual Ref<WinDisplayHelper> createWinDisplayHelper(Ref<SpinResult> spinResult = nullptr);

    INJECT Ref<SlotRoomLeaderboardPm> leaderboardPm;
    INJECT Ref<SlotRoomRaraJackpotPm> raraJackpotPm;
    INJECT Ref<SlotRoomManagerBase> slotRoomManager;

protected:
    // ---- The introduction, in this order (FreeSpinsHandlerBase.Transitions.cpp) ----
    virtual bool shouldPlayFreeSpinsIntroduction();
    virtual Ref<TaskSequence> createFreeSpinsIntroductionSequence();
    virtual Ref<ITask> getPreIntroductionTasks();
    PROPERTY virtual int delayBeforeIntro();
    virtual void prepareGameForFreeSpins(bool onIntroduction = true);
    virtual Text getLocalizedTextForMessageArea();
    virtual void changeReelStripesToFreeSpins(bool onIntroduction);
    virtual void playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal);
    // For machines that have other reels for them.
    virtual void switchReelsToFreeSpins();
    virtual void beforeFreeSpinsIntroductionStarting();
    virtual Ref<ITask> getPlayFreeSpinsTransitionTask();
    PROPERTY virtual bool shouldFadeOutSlotControlPanel();
    virtual void fadeOutSlotControlPanel();
    // While the transition covers the reels.
    virtual void beforeEnteringFreeSpinsMode();
    virtual void changeMessageAreaOnFreeSpinsIntroduction();
    virtual void onFreeSpinsIntroductionComplete();
    virtual void showStartFreeSpinsPopup(Ref<Signal<>> completeSignal);
    PROPERTY virtual bool shouldShowControlPanelWithPopup();
    virtual void showControlPanel();
    PROPERTY virtual bool hasStartPopup();
    virtual Ref<FreeSpinsStartPopup> getFreeSpinsStartPopup();
    virtual Ref<ITask> getAfterFreeSpinsStartPopupTask();
    virtual void onFreeSpinsBegin();

    // ---- In its place, for a player who comes back to them ----
    virtual void restoreFreeSpinsViewState();
    virtual void gotoFreeSpinsContinue(Ref<Signal<>> completeSignal);

    // ---- Each spin's result, in this order ----
    virtual void processTheFreeSpinsResult();
    virtual Ref<TaskSequence> createNonCancellableTasks();
    virtual bool isWinningSpin();
    // A subclass must supply these two.
    virtual Ref<TaskSequence> createWinTaskSequence();
    virtual Ref<TaskSequence> createNoWinTaskSequence();
    virtual int delayBeforeNextFreeSpinCall();
    virtual void continueOrEndFreeSpins();
    virtual void callForSpin();

    // ---- Steps for those sequences ----
    // Counts up to what the free spins have won so far, unless another amount is given.
    virtual void updateSlotViewsWithWinAmount(bool shouldPlayTickupSound = true, double targetAmount = NaN);
    // In seconds. A subclass must supply it.
    PROPERTY virtual double winTickupDuration();
    virtual void onMessageAreaWinTickupStarted(double tickupDuration);
    virtual void onMessageAreaWinTickupEnded();
    virtual void playUserBalanceViewTickup();
    virtual void updateContestVisualData();
    virtual void updateSpinsLeftLabel();
    virtual Ref<ITask> createFullReelWin();
    virtual void playAnimatedFeature(
        Ref<Signal<>> completeSignal, Ref<SpinResultFeature> feature, bool centered, Text soundRole, bool isWin);
    // While it is enabled, a click cuts the show short and starts the next spin.
    virtual void enableSpinButton();
    virtual void disableSpinButton();

    // ---- The end, in this order ----
    PROPERTY virtual int delayBeforeEndingFreeSpins();
    virtual void handleFreeSpinsEndFlow();
    virtual void endFreeSpinFeature();
    virtual Ref<ITask> createFreeSpinsEndPopup();
    virtual void prepareGameForMainGame();
    virtual void changeReelStripesToMainGame();
    virtual void playFreeSpinsEndTransitionSound();
    virtual void beforePlayingEndTransition(Ref<Signal<>> completeSignal);
    // While the transition covers the reels, and once more after it.
    virtual void beforeReturningToRegularSpinMode();
    virtual void onFreeSpinEndTransitionComplete();
    // Runs steps into or out of free spins. They end with the room.
    void runTransition(Ref<TaskSequence> tasks);

    // ---- The music ----
    virtual void playFreeSpinsIntroMusicIfPossible();
    virtual void stopFreeSpinsIntroAndPlayBackgroundMusic();
    virtual void playFreeSpinsBackgroundSound(bool onRestore = false);
    PROPERTY virtual Text freeSpinsBackgroundSoundRoleName();

    // ---- How things stand ----
    PROPERTY virtual Ref<ISlotMainStage> slotMainStage();
    PROPERTY virtual Ref<RoomState> roomState();
    PROPERTY virtual Ref<FreeSpinsData> freeSpinsData();
    PROPERTY virtual Ref<SpinResult> freeSpinResult();
    // The one that has won them.
    PROPERTY virtual Ref<SpinResult> regularSpinResult();

    // Null unless they play.
    Ref<SoundDefinition> freeSpinsIntroductionSound, freeSpinsBackgroundSound;

private:
    void playFreeSpinsIntroduction();
    void playTransitionSound();
    void playFreeSpinsBeginSound();
    void dispatchFreeSpinsContinueBeforeStarting();
    void showCounters(int spinsRemaining, int totalSpinsPlayed);
    void tickupMessageAreaWinAmount(double targetAmount);
    void stopBackgroundSound(double fadeOutSeconds);

    Ref<TaskSequence> _spinResultSequence;
    Ref<ITask> introTask;
    // Until they begin.
    Ref<FreeSpinsStartPopup> _startPopup;
    Ref<TaskSequence> _transition;
    // The counters as the start of a spin guesses them, until they are shown.
    Ref<TimeoutInfo> _countersTimeout;
    // Those whose end has begun.
    Ref<FreeSpinsData> _endedFreeSpins;
    bool _shouldPlayTickupSound = false;
};
