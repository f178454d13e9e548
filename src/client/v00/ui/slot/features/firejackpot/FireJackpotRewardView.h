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

// The part of a fire jackpot's view that represents one reward: it shows whether the bet qualifies for the reward, and
// displays its win. If the art has no clip for the reward, this object shows nothing.
class FireJackpotRewardView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Creates the view that suits the type of the reward. Returns null if there is none.
    static Ref<FireJackpotRewardView> create(Ref<FireJackpotReward> reward, Ref<FireJackpotView> view);
    FireJackpotRewardView(Ref<FireJackpotReward> reward, Ref<FireJackpotView> fireJackpotView);

    virtual void initFirstPhase();
    virtual void initViewOnPakLoaded(Ref<RaraClip> view);
    void updateGiftImageState();
    void destroy() override;

    Ref<ITask> getWinTask();
    bool shouldInstallDimmerSymbolsWinAnimation();

    PROPERTY Ref<FireJackpotReward> reward() const { return _reward; }
    // The sounds of the jackpot. Null until this view has received its clip.
    PROPERTY Ref<FireJackpotSounds> sounds() const { return _sounds; }
    // Dispatched at the end of the animation which shows that the current bet qualifies for the reward, or no longer
    // does.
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
    // Returns the label of the animation to play when the current bet begins or ceases to qualify for the reward.
    // Returns null if nothing has changed.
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

// Shows a reward that multiplies the bet. The amount for the current bet is shown in "jackpotAmountLabel", if there is
// one.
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

// Shows a reward that is a mini-game, and therefore has no amount.
class MiniGameFireJackpotView : public FireJackpotRewardView {
    CLASS()
public:
    MiniGameFireJackpotView(Ref<FireJackpotReward> reward, Ref<FireJackpotView> view)
        : FireJackpotRewardView(reward, view)
    {
    }
};

// Shows a progressive reward, whose amount grows. The amount consists of a seed, which depends on the bet, and of what
// has been added since the last win. It is counted up in "jackpotAmountLabel".
class ProgressiveFireJackpotRewardView : public FireJackpotRewardView {
    CLASS()
public:
    ProgressiveFireJackpotRewardView(Ref<ProgressiveFireJackpotReward> reward, Ref<FireJackpotView> view);

    void initViewOnPakLoaded(Ref<RaraClip> view) override;
    // Counts the displayed amount up to the one that was won, within one second.
    virtual void fastTickup(double winAmount);
    // Returns a task that resets the displayed amount to its starting value after a win.
    virtual Ref<ITask> getResetTask();
    virtual void reset() = 0;
    // The amount up to which the label is counting.
    PROPERTY double lastTargetAmount() const { return _lastTargetAmount; }
    void destroy() override;

protected:
    double seedAmount() const;
    // Returns how long it takes to count up one increase of the amount, in seconds.
    double stepDuration() const;
    // Immediately shows a share of the amount, from which it is then counted up. The share is a setting of the art.
    void jumpBelow(double amount);
    void countTo(double amount, double seconds);
    // These functions move the view back to its place. During a win, it is in front of the other rewards, until the
    // reset animation dispatches "move-to-original-z-order".
    virtual void beforeShowResetAnimation();
    virtual void moveToOriginalZOrderRequest() { moveToOriginalZOrder(); }
    virtual void moveToOriginalZOrder();

    const Ref<ProgressiveFireJackpotReward> jackpotReward;
    // Counts up the displayed amount. Exists even if the clip has no label.
    Ref<NumberTickupHelper> jackpotAmountTickupHelper;
    double winSoFar, _lastTargetAmount = 0;

private:
    int indexInParent = 0;
};

// Shows a progressive reward that grows with each of the player's qualifying spins, except during contests.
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
    // Adds a share of the bet to the amount. The base class has a separate listener with the same name.
    void onSpinStarted();
    void updateTickup();

    double base = 0;
    bool roomBecameVisible = false, shouldUpdateOnlyOnRoomBecameVisible = false;
};

// Shows a progressive reward whose amount comes with the server's responses to spins.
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
