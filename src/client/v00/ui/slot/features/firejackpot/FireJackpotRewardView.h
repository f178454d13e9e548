#pragma once

#include "common/gui/Destroyable.h"

class FireJackpotConfiguration;
class FireJackpotReward;
class FireJackpotSounds;
class FireJackpotView;
class ITask;
class NumberTickupHelper;
class ProgressiveFireJackpotReward;
class RaraClip;

// The part of a fire jackpot's view that stands for one reward: it tells whether the bet qualifies for it, and plays
// its win. Where the art has no clip for it, it stays unbound and shows nothing.
class FireJackpotRewardView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Null for a kind that has no view.
    static Ref<FireJackpotRewardView> create(Ref<FireJackpotReward> reward, Ref<FireJackpotView> view);
    FireJackpotRewardView(Ref<FireJackpotReward> reward, Ref<FireJackpotView> fireJackpotView);

    virtual void initFirstPhase();
    virtual void initViewOnPakLoaded(Ref<RaraClip> view);
    void updateGiftImageState();
    void destroy() override;

    Ref<ITask> getWinTask();
    bool shouldInstallDimmerSymbolsWinAnimation();

    PROPERTY Ref<FireJackpotReward> reward() const { return _reward; }
    // Null while it is unbound.
    PROPERTY Ref<FireJackpotSounds> sounds() const { return _sounds; }
    // When it has shown that the bet now qualifies, or no longer does.
    PROPERTY Ref<Signal<>> onAnimationCompleteSignal() const { return _onAnimationCompleteSignal; }

protected:
    bool isQualifiedNow();
    bool isUnderQualifiedNow();
    bool isOverQualifiedNow();
    virtual void onBetChanged(double newBet);
    virtual void onAnimationComplete();
    bool showsWins() const;

    Ref<FireJackpotReward> _reward;
    Ref<FireJackpotView> _fireJackpotView;
    Ref<RaraClip> _view;
    Ref<FireJackpotConfiguration> _configuration;
    double currentBet;

private:
    void initBetToQualify();
    void showLimits();
    void onSpinStarted();
    void showCorrectIndicationPanel();
    // Null when the qualification has stayed the same.
    Text getFrameLabel();
    void playQualifiedSound();
    void moveToFrontIfNeeded();
    void playWinOnIndicationSound();
    void notifyWinTaskStarting();
    void vibrateOnRewardIndicationWin();
    void notifyWinTaskEnding();

    Ref<FireJackpotSounds> _sounds;
    bool wasQualified = false;
    Ref<RaraClip> giftImage, _minBetHolder, _maxBetHolder;
    const Ref<Signal<>> _onAnimationCompleteSignal = make<Signal<>>();
};

// Its "jackpotAmountLabel", if it has one, tells what the reward pays at the present bet.
class BetFactorFireJackpotView : public FireJackpotRewardView {
    CLASS()
public:
    BetFactorFireJackpotView(Ref<FireJackpotReward> reward, Ref<FireJackpotView> view)
        : FireJackpotRewardView(reward, view)
    {
    }
    void initViewOnPakLoaded(Ref<RaraClip> view) override;

protected:
    void onBetChanged(double newBet) override;

private:
    void showAmount();
};

class MiniGameFireJackpotView : public FireJackpotRewardView {
    CLASS()
public:
    MiniGameFireJackpotView(Ref<FireJackpotReward> reward, Ref<FireJackpotView> view)
        : FireJackpotRewardView(reward, view)
    {
    }
};

// Counts a growing amount in its "jackpotAmountLabel": the reward's seed at the present bet, and what was gathered.
class ProgressiveFireJackpotRewardView : public FireJackpotRewardView {
    CLASS()
public:
    ProgressiveFireJackpotRewardView(Ref<ProgressiveFireJackpotReward> reward, Ref<FireJackpotView> view);

    void initViewOnPakLoaded(Ref<RaraClip> view) override;
    // To what was won, in a second.
    virtual void fastTickup(double winAmount);
    // After a win, the amount begins anew.
    virtual Ref<ITask> getResetTask();
    virtual void reset() = 0;
    // Where the count is going.
    PROPERTY double lastTargetAmount() const { return _lastTargetAmount; }
    void destroy() override;

protected:
    double seedAmount() const;
    // Duration in seconds.
    double stepDuration() const;
    // Shows at once the share of the amount from which it is counted up.
    void jumpBelow(double amount);
    void countTo(double amount, double seconds);
    // The art may end its reset behind the other indications, by the event "move-to-original-z-order".
    virtual void beforeShowResetAnimation();
    virtual void moveToOriginalZOrderRequest() { moveToOriginalZOrder(); }
    virtual void moveToOriginalZOrder();

    const Ref<ProgressiveFireJackpotReward> jackpotReward;
    // It counts also where there is no label.
    Ref<NumberTickupHelper> jackpotAmountTickupHelper;
    double winSoFar, _lastTargetAmount = 0;

private:
    int indexInParent = 0;
};

// Grows with each of the player's spins that qualifies, outside contests.
class PlayerProgressiveJackpotFireJackpotView : public ProgressiveFireJackpotRewardView {
    CLASS()
public:
    PlayerProgressiveJackpotFireJackpotView(Ref<ProgressiveFireJackpotReward> reward, Ref<FireJackpotView> view)
        : ProgressiveFireJackpotRewardView(reward, view)
    {
    }

    void initFirstPhase() override;
    void initViewOnPakLoaded(Ref<RaraClip> view) override;
    void fastTickup(double winAmount) override;
    Ref<ITask> getResetTask() override;
    void reset() override;
    void destroy() override;

protected:
    void onBetChanged(double newBet) override;
    void beforeShowResetAnimation() override;
    void moveToOriginalZOrderRequest() override;
    void moveToOriginalZOrder() override;

private:
    void onRoomBecameVisible();
    void updateOnRoomBecameVisible();
    void updateOnBetChanged();
    // Heard beside the base's of that name.
    void onSpinStarted();
    void updateTickup();

    double base = 0;
    bool roomBecameVisible = false, shouldUpdateOnlyOnRoomBecameVisible = false;
};

// Follows what the answers to spins tell of it.
class BetProgressiveJackpotFireJackpotView : public ProgressiveFireJackpotRewardView {
    CLASS()
public:
    BetProgressiveJackpotFireJackpotView(Ref<ProgressiveFireJackpotReward> reward, Ref<FireJackpotView> view)
        : ProgressiveFireJackpotRewardView(reward, view)
    {
    }

    void initFirstPhase() override;
    void initViewOnPakLoaded(Ref<RaraClip> view) override;
    void reset() override;

protected:
    void onBetChanged(double newBet) override;

private:
    void onFireJackpotUpdated();
    void countAnew();
};
