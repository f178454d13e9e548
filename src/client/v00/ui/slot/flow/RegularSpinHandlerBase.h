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

// Takes a result of the main game from the stop of the reels to the next spin: first what the player can't cut short,
// then the show of the win, which the next spin cancels, then a respin, an automatic spin or the controls. A machine
// supplies the sequences for a win and for none, built from the steps here.
class RegularSpinHandlerBase : public SpinHandlerBase, public virtual IRegularSpinHandler, public virtual IocBean {
    CLASS(scriptable)
public:
    // Null outside a slot room.
    static inline Ref<RegularSpinHandlerBase> instance;

    void iocInit() override { instance = this; }
    void iocDestroy() override { destroy(); }
    virtual void destroy();
    // For what a subclass holds.
    virtual void contextDestroy() {}

    void restoreState() override;
    void clearPreviousSpin() override;
    void stopSpinResultSequence() override;
    void onSpinStarted() override;
    void onSpinEnded() override;
    void onBackFromBonusFeature(Text featureId) override;
    void checkSpinResult() override;

    // Duration in milliseconds.
    PROPERTY virtual int delayBeforeNonCancellableTasks() { return 0; }
    PROPERTY virtual int delayBeforeCancellableTasks() { return 0; }
    // Without a result, for the current one.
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

    // ---- Its result, in this order ----
    virtual void beforeFlowStart();
    virtual Ref<TaskSequence> createNonCancellableTasks();
    virtual Ref<ITask> createLevelUpTask();
    virtual void beforeExecutingCancellableTasks();
    virtual Ref<TaskSequence> createCancellableTasks();
    virtual bool isWinSpin();
    // A machine must supply these two.
    virtual Ref<TaskSequence> createWinTaskSequence();
    virtual Ref<TaskSequence> createNoWinTaskSequence();
    virtual void processCancellableTasks(Ref<TaskSequence>) {}
    virtual void onFlowEnded();
    virtual bool shouldVisuallyUpdateContest() { return true; }
    // The currency that the player is out of; null for none.
    virtual Text shouldShowInsufficientFundsPopup();
    virtual void updateVisualBalance();
    virtual void callForSpin();

    // ---- Steps that tell the amount (RegularSpinHandlerBase.Steps.cpp) ----
    // The sequence goes on while it is counted; the balance follows.
    virtual void tickupSlotViewsWithWinAmount();
    virtual void updateSlotViewsWithWinAmount();
    virtual double calculateWinSoFar();
    // Whether it adds to what earlier spins of the session have won.
    virtual bool isRelative();
    // Duration in seconds.
    virtual double findWinTickupDuration();
    virtual void updateMessageAreaOnNoWin(Ref<Signal<>> completeSignal);
    virtual void playMessageAreaAnimation(bool isOld = true);
    virtual Ref<ITask> playSoundTask(Text role, bool waitForPlaybackComplete = false);

    // ---- Steps that keep a hasty player from missing a win ----
    virtual void disableSpinButtonByWinScale();
    virtual Ref<WinScale> getWinScaleForDisablingSpinButton(Ref<SpinResult> spinResult);
    virtual void disableSpinButtonWithTimeout(int timeoutInMs);
    virtual void enableSpinButton();
    // Swallows one click, if it comes at once.
    virtual void hijackSpinButton();
    virtual void showDoubleUpButton();

    // ---- How things stand ----
    PROPERTY virtual Ref<ISlotMainStage> slotMainStage();
    PROPERTY virtual Ref<RoomState> roomState();
    PROPERTY virtual Ref<SpinResult> regularSpinResult();
    PROPERTY virtual Ref<FreeSpinsData> freeSpinsData();
    PROPERTY virtual Ref<SpinResult> freeSpinResult();
    virtual bool isRegularSpinActive();
    virtual bool isDuringMatch();
    virtual bool isBackFromBonusFeature();

    // The id of the feature, while the result that had led to it is shown again.
    Text backFromBonusFeature;

private:
    void startFlow();
    void clearBackFromBonusFeatureFlag();
    void showDoubleUpIfNeededAfterFreeSpins();
    // Answers whether that was the last spin of a contest.
    bool completeContestIfOver();
    void callForAutoSpinAfterDelay();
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
    unsigned _autoSpinTimeoutId = 0;
    // Null when the machine has none, or before the first win.
    Ref<RaraClip> _soundDictionary;
};
