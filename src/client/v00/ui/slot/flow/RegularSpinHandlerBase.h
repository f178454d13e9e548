#pragma once

#include "gameBase/IocBean.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/flow/SpinHandlerBase.h"

class FreeSpinsData;
class ISlotMainStage;
class RaraClip;
class RoomState;
class SlotRoomAceTournamentPm;
class SlotRoomBetLeaderboardPm;
class SlotRoomLeaderboardPm;
class SlotRoomManagerBase;
class SlotRoomMatchPm;
class SlotRoomRaraJackpotPm;
class SlotRoomTournamentPm;
class SpinResultProcessLog;
class TimeoutInfo;
class WinDisplayHelper;

// Handles the result of a regular spin, from the stop of the reels to the next spin. First come the tasks that the
// player can't skip, then the display of the win, which the next spin cancels, and finally a respin, an automatic spin,
// or the controls. A machine implements the sequences for a win and for no win, built from the steps declared here.
class RegularSpinHandlerBase : public SpinHandlerBase, public virtual IRegularSpinHandler, public virtual IocBean {
    CLASS(scriptable)
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<RegularSpinHandlerBase> instance;

    void iocInit() override { instance = this; }
    void iocDestroy() override { destroy(); }
    virtual void destroy();
    // Lets a subclass release its own objects. Called by destroy().
    virtual void contextDestroy() {}

    void restoreState() override;
    void clearPreviousSpin() override;
    void stopSpinResultSequence() override;
    void onSpinStarted() override;
    void onSpinEnded() override;
    void onBackFromBonusFeature(Text featureId) override;
    void checkSpinResult() override;
    // Requests the next automatic spin, or enables the controls if automatic spins were stopped.
    void callForAutoSpinAfterDelay();

    // How long to wait before the tasks that the player can't skip, and before those that the next spin cancels. Both
    // delays are in milliseconds.
    PROPERTY virtual int delayBeforeNonCancellableTasks() { return 0; }
    PROPERTY virtual int delayBeforeCancellableTasks() { return 0; }
    // Returns an object that builds the display of a win step by step. `spinResult` defaults to the current result.
    virtual Ref<WinDisplayHelper> createWinDisplayHelper(Ref<SpinResult> spinResult = nullptr);

    INJECT Ref<SlotRoomMatchPm> matchesPm;
    INJECT Ref<SlotRoomTournamentPm> tournamentPm;
    INJECT Ref<SlotRoomLeaderboardPm> leaderboardPm;
    INJECT Ref<SlotRoomBetLeaderboardPm> betLeaderboardPm;
    INJECT Ref<SlotRoomAceTournamentPm> aceTournamentPm;
    INJECT Ref<SlotRoomRaraJackpotPm> raraJackpotPm;
    INJECT Ref<SlotRoomManagerBase> slotRoomManager;
    INJECT Ref<SlotRoomSignals> signals;
    INJECT Ref<SpinResultProcessLog> _spinResultProcessLog;

protected:
    // ---- The start of a spin ----
    virtual void updateMessageAreaOnSpinStarted();
    PROPERTY virtual bool shouldUpdateVisualBalanceFromModelOnSpinStarted() { return true; }
    virtual void performOnSpinStarted() {}

    // ---- The result of a spin, in this order ----
    virtual void beforeFlowStart();
    virtual Ref<TaskSequence> createNonCancellableTasks();
    virtual Ref<ITask> createLevelUpTask();
    virtual void beforeExecutingCancellableTasks();
    virtual Ref<TaskSequence> createCancellableTasks();
    virtual bool isWinSpin();
    // Creates the steps that display a win. A machine must override it.
    virtual Ref<TaskSequence> createWinTaskSequence();
    // Creates the steps after a spin that has won nothing. A machine must override it.
    virtual Ref<TaskSequence> createNoWinTaskSequence();
    virtual void processCancellableTasks(Ref<TaskSequence>) {}
    virtual void onFlowEnded();
    virtual bool shouldVisuallyUpdateContest() { return true; }
    // Returns the name of the currency of which the player has too little for the next spin, or null.
    virtual Text shouldShowInsufficientFundsPopup();
    virtual void updateVisualBalance();
    virtual void callForSpin();

    // ---- Steps that display the amount of the win (RegularSpinHandlerBase.Steps.cpp) ----
    // Starts to count up the displayed win and doesn't wait for its end. Afterwards the displayed balance is updated.
    virtual void tickupSlotViewsWithWinAmount();
    virtual void updateSlotViewsWithWinAmount();
    virtual double calculateWinSoFar();
    // Returns true if the last spin was a respin, whose win is added to that of the spins before it.
    virtual bool isRelative();
    // Returns how long the displayed win counts up, in seconds.
    virtual double findWinTickupDuration();
    virtual void updateMessageAreaOnNoWin(Ref<Signal<>> completeSignal);
    virtual void playMessageAreaAnimation(bool isOld = true);
    virtual Ref<ITask> playSoundTask(Text role, bool waitForPlaybackComplete = false);

    // ---- Steps that keep an impatient player from skipping a big win by accident ----
    virtual void disableSpinButtonByWinScale();
    virtual Ref<WinScale> getWinScaleForDisablingSpinButton(Ref<SpinResult> spinResult);
    virtual void disableSpinButtonWithTimeout(int timeoutInMs);
    virtual void enableSpinButton();
    // Makes the spin button ignore the next click if it comes within a fraction of a second.
    virtual void hijackSpinButton();
    virtual void showDoubleUpButton();

    // ---- The current state ----
    PROPERTY virtual Ref<ISlotMainStage> slotMainStage();
    PROPERTY virtual Ref<RoomState> roomState();
    PROPERTY virtual Ref<SpinResult> regularSpinResult();
    PROPERTY virtual Ref<FreeSpinsData> freeSpinsData();
    PROPERTY virtual Ref<SpinResult> freeSpinResult();
    virtual bool isRegularSpinActive();
    virtual bool isDuringMatch();
    virtual bool isBackFromBonusFeature();

    // The id of the feature from which the player has returned, while the result that has led to it is displayed again.
    // Otherwise null.
    Text backFromBonusFeature;

private:
    void startFlow();
    void showFinalWin();
    void clearBackFromBonusFeatureFlag();
    void showDoubleUpIfNeededAfterFreeSpins();
    // Updates the displayed score of the contest, and ends the contest after its last spin. Returns whether it has
    // ended.
    bool completeContestIfOver();
    void updateContestVisualData();
    void updateLeaderboards();

    void onTickupComplete();
    double findTickUpDurationOnSoundDictionary();
    double getCorvalleWinTickupDuration();
    bool hasLedPanel();
    void spinButtonClickDuringWinSequence();
    void redeemHijackedSpinButton();

    Ref<TaskSequence> _spinResultSequence;
    Ref<TimeoutInfo> redeemHijackedSpinButtonTimeout;
    // The clip in which the machine's artists have set how long a win is counted up. Null before the first win, or if
    // the machine has no such clip.
    Ref<RaraClip> _soundDictionary;
};
