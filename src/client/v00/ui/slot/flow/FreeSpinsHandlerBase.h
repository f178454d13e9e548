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
class SpinRefusedMessage;
class TimeoutInfo;
class WinDisplayHelper;

// Runs the free spins: their introduction, one spin after the other without any action by the player, and their end. A
// machine implements the sequence for a win, and may override any step. All delays are in milliseconds.
class FreeSpinsHandlerBase : public SpinHandlerBase, public virtual IFreeSpinsHandler, public virtual IocBean {
    CLASS(scriptable)
public:
    // The current room's instance, or null while no slot room is open.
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
    // Corrects the displayed number of played free spins, which already includes the refused one.
    HANDLES void onSpinRefused(Ref<SpinRefusedMessage> message);

    // Returns an object that builds the display of a win step by step. `spinResult` defaults to the current result.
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
    // Replaces the reels with those for free spins. Does nothing by default; machines that have separate reels for free
    // spins override it.
    virtual void switchReelsToFreeSpins();
    virtual void beforeFreeSpinsIntroductionStarting();
    virtual Ref<ITask> getPlayFreeSpinsTransitionTask();
    PROPERTY virtual bool shouldFadeOutSlotControlPanel();
    virtual void fadeOutSlotControlPanel();
    // Shows the result of the regular spin on the reels. Called while the animation that leads into the free spins
    // covers them.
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

    // ---- Replaces the introduction if the player returns to free spins that have already begun ----
    virtual void restoreFreeSpinsViewState();
    virtual void gotoFreeSpinsContinue(Ref<Signal<>> completeSignal);

    // ---- Each spin's result, in this order ----
    virtual void processTheFreeSpinsResult();
    virtual Ref<TaskSequence> createNonCancellableTasks();
    virtual bool isWinningSpin();
    // Creates the steps that display a win. A subclass must override it.
    virtual Ref<TaskSequence> createWinTaskSequence();
    // Creates the steps after a free spin that has won nothing. A subclass must override it.
    virtual Ref<TaskSequence> createNoWinTaskSequence();
    virtual int delayBeforeNextFreeSpinCall();
    virtual void continueOrEndFreeSpins();
    virtual void callForSpin();

    // ---- Steps for the sequences above ----
    // Counts the displayed win up to `targetAmount`, or by default to what the free spins have won so far.
    virtual void updateSlotViewsWithWinAmount(bool shouldPlayTickupSound = true, double targetAmount = NaN);
    // Returns how long the displayed win counts up, in seconds. A subclass must override it.
    PROPERTY virtual double winTickupDuration();
    virtual void onMessageAreaWinTickupStarted(double tickupDuration);
    virtual void onMessageAreaWinTickupEnded();
    virtual void playUserBalanceViewTickup();
    virtual void updateContestVisualData();
    virtual void updateSpinsLeftLabel();
    virtual Ref<ITask> createFullReelWin();
    virtual void playAnimatedFeature(
        Ref<Signal<>> completeSignal, Ref<SpinResultFeature> feature, bool centered, Text soundRole, bool isWin);
    // Enables the spin button. A click then ends the display of the win and starts the next spin.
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
    // Shows the result and the bet of the regular spin again when the free spins have ended. Called twice: while an
    // animation covers the reels, and again after it.
    virtual void beforeReturningToRegularSpinMode();
    virtual void onFreeSpinEndTransitionComplete();
    // Runs the tasks that lead into or out of free spins. They are cancelled when the player leaves the room.
    void runTransition(Ref<TaskSequence> tasks);

    // ---- The music ----
    virtual void playFreeSpinsIntroMusicIfPossible();
    virtual void stopFreeSpinsIntroAndPlayBackgroundMusic();
    virtual void playFreeSpinsBackgroundSound(bool onRestore = false);
    PROPERTY virtual Text freeSpinsBackgroundSoundRoleName();

    // ---- The current state ----
    PROPERTY virtual Ref<ISlotMainStage> slotMainStage();
    PROPERTY virtual Ref<RoomState> roomState();
    PROPERTY virtual Ref<FreeSpinsData> freeSpinsData();
    PROPERTY virtual Ref<SpinResult> freeSpinResult();
    // The result of the regular spin that has won the free spins.
    PROPERTY virtual Ref<SpinResult> regularSpinResult();

    // The music of the introduction and of the free spins. Each is null while it isn't playing.
    Ref<SoundDefinition> freeSpinsIntroductionSound, freeSpinsBackgroundSound;

private:
    void playFreeSpinsIntroduction();
    void playTransitionSound();
    void playFreeSpinsBeginSound();
    void dispatchFreeSpinsContinueBeforeStarting();
    void showFinalAmounts();
    void showCounters(int spinsRemaining, int totalSpinsPlayed);
    void tickupMessageAreaWinAmount(double targetAmount);
    void stopBackgroundSound(double fadeOutSeconds);

    Ref<TaskSequence> _spinResultSequence;
    Ref<ITask> introTask;
    // The popup that announces the free spins, until they begin.
    Ref<FreeSpinsStartPopup> _startPopup;
    Ref<TaskSequence> _transition;
    // The timer that updates the displayed number of free spins when a spin starts, unless the server's values arrive
    // earlier.
    Ref<TimeoutInfo> _countersTimeout;
    // The free spins that are ending or have ended. Prevents a second end.
    Ref<FreeSpinsData> _endedFreeSpins;
    bool _shouldPlayTickupSound = false;
};
