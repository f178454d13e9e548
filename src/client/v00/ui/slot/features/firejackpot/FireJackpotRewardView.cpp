/*
 * Displays one reward of a fire jackpot: whether the bet qualifies for it, how much it is worth
 * and the animations when it is won or reset. The factory picks the view by the type of the
 * reward; initFirstPhase then subscribes to what must be heard early, and initViewOnPakLoaded
 * attaches the clip once the package is there. Bet changes compare the new state with wasQualified
 * to choose animation and sound. Progressive views keep winSoFar on top of a seed that depends on
 * the bet, and count the label towards the sum. Many methods first ask an aspect hook, which can
 * replace their work or result.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "pm/NewTotalBetManager.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/slot/win/SlotVibrationHelper.h"

static constexpr const char* kAmountLabel = "jackpotAmountLabel";
static constexpr const char* kBackInPlace = "move-to-original-z-order";

// Reads the bet at the moment of the call. The amounts and the qualification use this value, not
// the argument of onBetChanged.
static double totalBet() { return NewTotalBetManager::instance->totalBet(); }

// Returns null for a reward of an unknown type, unless a hook supplies a view. The second hook
// receives the finished view and can still exchange it; a view from the first hook bypasses it.
Ref<FireJackpotRewardView> FireJackpotRewardView::create(Ref<FireJackpotReward> reward, Ref<FireJackpotView> view)
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.create", Ref<FireJackpotRewardView>>(reward, view))
        return *replaced;
    Ref<FireJackpotRewardView> created;
    if (as<BetFactorFireJackpotReward>(reward))
        created = make<BetFactorFireJackpotView>(reward, view);
    else if (as<MiniGameFireJackpotReward>(reward))
        created = make<MiniGameFireJackpotView>(reward, view);
    else if (auto ofPlayer = as<PlayerProgressiveJackpotFireJackpotReward>(reward))
        created = make<PlayerProgressiveJackpotFireJackpotView>(ofPlayer, view);
    else if (auto ofBets = as<BetProgressiveJackpotFireJackpotReward>(reward))
        created = make<BetProgressiveJackpotFireJackpotView>(ofBets, view);
    return notifyAspect<"FireJackpotRewardView.create.after", Ref<FireJackpotRewardView>>(reward, view, created)
        .value_or(created);
}

FireJackpotRewardView::FireJackpotRewardView(Ref<FireJackpotReward> reward, Ref<FireJackpotView> fireJackpotView)
    : _reward(reward), _fireJackpotView(fireJackpotView), currentBet(totalBet())
{
}

void FireJackpotRewardView::initFirstPhase() { notifyAspect<"FireJackpotRewardView.initFirstPhase">(this); }

// Subclasses call this before their own work, because it sets the view, sounds and configuration
// that they use. The order matters here too: initBetToQualify searches the view for its labels.
void FireJackpotRewardView::initViewOnPakLoaded(Ref<RaraClip> view)
{
    if (notifyAspect<"FireJackpotRewardView.initViewOnPakLoaded">(this, view))
        return;
    _view = view;
    GuiUtils::putViewManager(view, Ref(this));
    _sounds = _fireJackpotView->sounds();
    _configuration = _fireJackpotView->fireJackpotConfiguration();
    initBetToQualify();
    giftImage = view->fishRaraClip("giftImage");
    // Sets the starting point for later comparisons. Entering the room therefore plays no change
    // animation or sound; these come when a bet change crosses a limit.
    wasQualified = isQualifiedNow();
    updateGiftImageState();
    SlotMachinePm::instance->betChangedSignal()->add(this, &FireJackpotRewardView::onBetChanged);
    SlotRoomManager::instance->slotReelsManager()->spinStarted()->add(this, &FireJackpotRewardView::onSpinStarted);
}

// Clearing the view also switches off the methods that test it, such as onBetChanged and
// showsWins. Subclasses that still need the view must use it before they call this.
void FireJackpotRewardView::destroy()
{
    if (notifyAspect<"FireJackpotRewardView.destroy">(this))
        return;
    endCallbacks(this);
    _onAnimationCompleteSignal->removeAll();
    _view = giftImage = _minBetHolder = _maxBetHolder = nullptr;
}

// ---- Whether the bet qualifies ----

bool FireJackpotRewardView::isQualifiedNow()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.isQualifiedNow", bool>(this))
        return *replaced;
    return !isUnderQualifiedNow() && !isOverQualifiedNow();
}

bool FireJackpotRewardView::isUnderQualifiedNow()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.isUnderQualifiedNow", bool>(this))
        return *replaced;
    // The lower limit is inclusive and the upper one exclusive. With limits of 100 and 500, a bet
    // of 100 qualifies and a bet of 500 is already over.
    return totalBet() < _reward->minBetToQualify;
}

bool FireJackpotRewardView::isOverQualifiedNow()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.isOverQualifiedNow", bool>(this))
        return *replaced;
    return totalBet() >= _reward->maxBetToQualify;
}

void FireJackpotRewardView::initBetToQualify()
{
    if (notifyAspect<"FireJackpotRewardView.initBetToQualify">(this))
        return;
    // The names are built from one stem: "minBetToQualify" gives the clip "minBetToQualifyHolder"
    // and, inside it, the label "minBetToQualifyLabel". The label is filled only if the view has
    // the holder.
    auto fill = [this](Text name, double bet) {
        auto holder = _view->fishRaraClip(name + "Holder");
        if (holder)
            ContainerUtils::updateSmartTextField(holder, name + "Label", NumberFormatUtils::formatNumber(bet));
        return holder;
    };
    _minBetHolder = fill("minBetToQualify", _reward->minBetToQualify);
    _maxBetHolder = fill("maxBetToQualify", _reward->maxBetToQualify);
    showLimits();
}

// At most one of the two hints applies as long as the minimum is below the maximum. A qualifying
// bet hides both.
void FireJackpotRewardView::showLimits()
{
    GuiUtils::setVisible(_minBetHolder, isUnderQualifiedNow());
    GuiUtils::setVisible(_maxBetHolder, isOverQualifiedNow());
}

void FireJackpotRewardView::onSpinStarted()
{
    if (notifyAspect<"FireJackpotRewardView.onSpinStarted">(this))
        return;
    // The hints come back with the next bet change, when showLimits evaluates the limits again.
    GuiUtils::hideObject(_minBetHolder);
    GuiUtils::hideObject(_maxBetHolder);
}

void FireJackpotRewardView::onBetChanged(double newBet)
{
    if (notifyAspect<"FireJackpotRewardView.onBetChanged">(this, newBet) || !_view)
        return;
    // The panel and the sound both compare the new state with wasQualified, so it must be updated
    // last. Updated earlier, it would equal the new state, and neither would react.
    updateGiftImageState();
    showCorrectIndicationPanel();
    playQualifiedSound();
    showLimits();
    wasQualified = isQualifiedNow();
}

void FireJackpotRewardView::updateGiftImageState()
{
    if (!notifyAspect<"FireJackpotRewardView.updateGiftImageState">(this) && giftImage)
        ClipUtils::gotoAndStopIfExists(giftImage, isQualifiedNow() ? "#Qualified" : "#NonQualified");
}

// Returns null if the bet change crossed no limit. With a minimum of 100, going from 50 to 100
// gives "#FromNonToQualified", and going back gives "#ShowNonQualified".
Text FireJackpotRewardView::getFrameLabel()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.getFrameLabel", Text>(this))
        return *replaced;
    if (isQualifiedNow() == wasQualified)
        return nullptr;
    return wasQualified ? "#ShowNonQualified" : "#FromNonToQualified";
}

void FireJackpotRewardView::showCorrectIndicationPanel()
{
    if (notifyAspect<"FireJackpotRewardView.showCorrectIndicationPanel">(this))
        return;
    Text label = getFrameLabel();
    if (!label)
        return;
    // The clip is raised only after a label was found to be needed, so ordinary bet changes leave
    // the order of the views alone.
    moveToFrontIfNeeded();
    if (!ClipUtils::gotoAndPlayIfExists(_view, label, {this, &FireJackpotRewardView::onAnimationComplete}))
        NativeStageMessage::showNotification("Can't find frame label: " + label);
}

void FireJackpotRewardView::onAnimationComplete()
{
    if (!notifyAspect<"FireJackpotRewardView.onAnimationComplete">(this))
        _onAnimationCompleteSignal->dispatch();
}

void FireJackpotRewardView::playQualifiedSound()
{
    // wasQualified still holds the old state: if it is true, the player has just lost the
    // qualification, which calls for the other sound.
    if (!notifyAspect<"FireJackpotRewardView.playQualifiedSound">(this) && isQualifiedNow() != wasQualified)
        (wasQualified ? _sounds->IndicationNonQualified : _sounds->IndicationQualified)->play();
}

void FireJackpotRewardView::moveToFrontIfNeeded()
{
    if (notifyAspect<"FireJackpotRewardView.moveToFrontIfNeeded">(this))
        return;
    // The move is on by default. A clip can decline it by setting its client property
    // "shouldMoveToFront" to false.
    if (_view && _view->getClientProperty("shouldMoveToFront", true).toBoolean())
        GuiUtils::moveToFront(_view);
}

// ---- Displaying a win ----

bool FireJackpotRewardView::showsWins() const
{
    // The configuration is set together with the view, so testing the view first also protects the
    // access to the configuration.
    return _view && _configuration->shouldShowWinOnRewardView(_reward->programName);
}

bool FireJackpotRewardView::shouldInstallDimmerSymbolsWinAnimation()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.shouldInstallDimmerSymbolsWinAnimation", bool>(this))
        return *replaced;
    // Before the package is loaded there is no configuration, and the answer is false.
    return _configuration && _configuration->shouldInstallDimmerOnSymbolsWinAnimation();
}

Ref<ITask> FireJackpotRewardView::getWinTask()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.getWinTask", Ref<ITask>>(this))
        return *replaced;
    // A task that does nothing is returned instead of null, so the caller can run the result
    // without a special case.
    if (!showsWins())
        return make<NoOpTask>();
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &FireJackpotRewardView::moveToFrontIfNeeded});
    tasks->appendMethod({this, &FireJackpotRewardView::playWinOnIndicationSound});
    tasks->appendMethod({this, &FireJackpotRewardView::notifyWinTaskStarting});
    tasks->appendMethod({this, &FireJackpotRewardView::vibrateOnRewardIndicationWin});
    // A clip that isn't on the stage doesn't play, so the task would never end.
    if (_view->stage())
        tasks->appendClipPlay(_view, "#Win");
    // This step is appended even when the clip is skipped, so listeners get an ending for the
    // start they were told about.
    tasks->appendMethod({this, &FireJackpotRewardView::notifyWinTaskEnding});
    return tasks;
}

void FireJackpotRewardView::playWinOnIndicationSound()
{
    if (!notifyAspect<"FireJackpotRewardView.playWinOnIndicationSound">(this))
        _sounds->JackpotWinOnIndication->play();
}

void FireJackpotRewardView::notifyWinTaskStarting()
{
    if (notifyAspect<"FireJackpotRewardView.notifyWinTaskStarting">(this))
        return;
    // Listeners may use either name, and both receive the view and the reward. Dropping one would
    // silence those who listen to it.
    for (auto* name : {"FireJackpotRewardView.WinTask.Starting", "FireJackpotRewardView.WinTask.Staring"})
        RaraClipSharedSignal::getSignal(name)->dispatch(arrayOf(_view, _reward));
}

void FireJackpotRewardView::vibrateOnRewardIndicationWin()
{
    if (!notifyAspect<"FireJackpotRewardView.vibrateOnRewardIndicationWin">(this))
        SlotVibrationHelper::instance->vibrate(VibrationEvent::FireJackpotIndicationWin);
}

void FireJackpotRewardView::notifyWinTaskEnding()
{
    if (!notifyAspect<"FireJackpotRewardView.notifyWinTaskEnding">(this))
        RaraClipSharedSignal::getSignal("FireJackpotRewardView.WinTask.Ending")->dispatch(arrayOf(_view, _reward));
}

// ---- Rewards that multiply the bet ----

void BetFactorFireJackpotView::initViewOnPakLoaded(Ref<RaraClip> view)
{
    // The base class has to store the view first, because showAmount does nothing without one.
    FireJackpotRewardView::initViewOnPakLoaded(view);
    showAmount();
}

void BetFactorFireJackpotView::onBetChanged(double newBet)
{
    FireJackpotRewardView::onBetChanged(newBet);
    showAmount();
}

void BetFactorFireJackpotView::showAmount()
{
    // With a factor of 20 and a total bet of 50, the label shows 1000.
    if (auto reward = as<BetFactorFireJackpotReward>(_reward); reward && _view)
        ContainerUtils::updateSmartTextFieldNumber(_view, kAmountLabel, reward->betFactor * totalBet());
}

// ---- Progressive rewards ----

ProgressiveFireJackpotRewardView::ProgressiveFireJackpotRewardView(
    Ref<ProgressiveFireJackpotReward> reward, Ref<FireJackpotView> view)
    : FireJackpotRewardView(reward, view), jackpotReward(reward), jackpotAmountTickupHelper(make<NumberTickupHelper>()),
      winSoFar(reward->winSoFarOnRoomLogin)
{
}

void ProgressiveFireJackpotRewardView::initViewOnPakLoaded(Ref<RaraClip> view)
{
    FireJackpotRewardView::initViewOnPakLoaded(view);
    // The helper from the constructor stays in use if the view has no amount label, so counting
    // needs no null checks.
    if (auto counter = TickupHelper::fish(view, kAmountLabel))
        jackpotAmountTickupHelper = counter;
    _lastTargetAmount = seedAmount() + winSoFar;
    // The position is remembered before a win or a change of qualification moves the view to the
    // front. moveToOriginalZOrder needs it later.
    indexInParent = GuiUtils::getIndexInParent(view);
}

void ProgressiveFireJackpotRewardView::destroy()
{
    // The listener must go before the base class clears the view, as it couldn't be reached
    // afterwards.
    if (_view)
        _view->removeEventListener(
            kBackInPlace, {this, &ProgressiveFireJackpotRewardView::moveToOriginalZOrderRequest});
    FireJackpotRewardView::destroy();
    jackpotAmountTickupHelper->destroy();
}

double ProgressiveFireJackpotRewardView::seedAmount() const
{
    // The seed follows the bet: with a factor of 10, a total bet of 50 gives 500 and one of 100
    // gives 1000.
    return totalBet() * jackpotReward->jackpotTotalBetSeedFactor;
}

double ProgressiveFireJackpotRewardView::stepDuration() const
{
    double seconds = _configuration ? _configuration->getJackpotTickupDurationPerAddition() : NaN;
    // One second is the default, both for a missing setting and before the configuration is known.
    // A setting of 0 is kept.
    return std::isnan(seconds) ? 1 : seconds;
}

// Sets the label at once to a share of the amount, so that the following countTo has something
// left to count. With a share of 0.9 and an amount of 1000 it starts at 900. Without a share it
// starts at the full amount.
void ProgressiveFireJackpotRewardView::jumpBelow(double amount)
{
    double share = _configuration ? _configuration->getJackpotStartingValuePercentageBeforeTickup() : NaN;
    _lastTargetAmount = std::isnan(share) ? amount : share * amount;
    jackpotAmountTickupHelper->clearAndSetValue(_lastTargetAmount);
}

void ProgressiveFireJackpotRewardView::countTo(double amount, double seconds)
{
    // The target is stored as well as passed on, since updateTickup later measures how far the
    // label is behind it.
    jackpotAmountTickupHelper->tickup(_lastTargetAmount = amount, seconds);
}

// Counts to the win within one second but leaves _lastTargetAmount as it was, because the win
// isn't a new target of the running jackpot.
void ProgressiveFireJackpotRewardView::fastTickup(double winAmount) { jackpotAmountTickupHelper->tickup(winAmount, 1); }

Ref<ITask> ProgressiveFireJackpotRewardView::getResetTask()
{
    auto tasks = make<TaskSequence>();
    if (showsWins() && _view->stage()) {
        tasks->appendMethod({this, &ProgressiveFireJackpotRewardView::beforeShowResetAnimation});
        tasks->appendClipPlay(_view, "#Reset");
    }
    // The reset comes after the animation, so the old amount stays until then. It also runs if
    // there is nothing to animate, since the amount has to start over in either case.
    tasks->appendMethod({this, &ProgressiveFireJackpotRewardView::reset});
    return tasks;
}

void ProgressiveFireJackpotRewardView::beforeShowResetAnimation()
{
    // The clip itself can ask for the move back by sending this event during the reset animation.
    _view->addEventListener(kBackInPlace, {this, &ProgressiveFireJackpotRewardView::moveToOriginalZOrderRequest});
}

void ProgressiveFireJackpotRewardView::moveToOriginalZOrder()
{
    // Both the clip's event and the reset lead here. Removing the listener first means that a
    // later event has no further effect.
    if (!_view)
        return;
    _view->removeEventListener(kBackInPlace, {this, &ProgressiveFireJackpotRewardView::moveToOriginalZOrderRequest});
    // The number of children may have changed since the index was saved. With a saved index of 5
    // and four children left, the view goes to index 3.
    if (auto parent = _view->parent())
        parent->addChildAt(_view, std::clamp(indexInParent, 0, parent->numChildren() - 1));
}

// ---- Progressive rewards that grow with the player's own spins ----

void PlayerProgressiveJackpotFireJackpotView::initFirstPhase()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.initFirstPhase">(this))
        return;
    // The subscriptions are made before the package is loaded, so that spins count towards
    // winSoFar while there is no view yet.
    ProgressiveFireJackpotRewardView::initFirstPhase();
    // On some machines, the reels start late. The answer may have replaced the state of the room by then.
    SlotRoomManager::instance->slotReelsManager()->slotSpinTaskStarting()->add(
        this, &PlayerProgressiveJackpotFireJackpotView::onSpinStarted);
    SlotRoomSignals::instance->slotRoomAddedToStage()->addOnce(
        this, &PlayerProgressiveJackpotFireJackpotView::onRoomBecameVisible);
}

void PlayerProgressiveJackpotFireJackpotView::initViewOnPakLoaded(Ref<RaraClip> view)
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.initViewOnPakLoaded">(this, view))
        return;
    ProgressiveFireJackpotRewardView::initViewOnPakLoaded(view);
    // The package and the room can be ready in either order. Whichever comes second starts the
    // display: here if the room is already visible, otherwise onRoomBecameVisible does it.
    if (roomBecameVisible)
        updateOnRoomBecameVisible();
    else
        shouldUpdateOnlyOnRoomBecameVisible = true;
}

void PlayerProgressiveJackpotFireJackpotView::onRoomBecameVisible()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.onRoomBecameVisible">(this))
        return;
    roomBecameVisible = true;
    // If the flag isn't set, the package is still missing, and initViewOnPakLoaded will start the
    // display.
    if (shouldUpdateOnlyOnRoomBecameVisible)
        updateOnRoomBecameVisible();
}

void PlayerProgressiveJackpotFireJackpotView::updateOnRoomBecameVisible()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.updateOnRoomBecameVisible">(this))
        return;
    // The bet may have changed while the package was on its way.
    currentBet = totalBet();
    // This sets the base and the starting amount that updateTickup relies on, so it has to run
    // first.
    updateOnBetChanged();
    updateTickup();
}

void PlayerProgressiveJackpotFireJackpotView::onBetChanged(double newBet)
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.onBetChanged">(this, newBet))
        return;
    ProgressiveFireJackpotRewardView::onBetChanged(newBet);
    // The exchange stores the new bet and returns the old one. If they are equal, the running
    // count goes on undisturbed. From 50 to 100 it returns 50, which differs from 100, so the
    // amount is set anew.
    if (std::exchange(currentBet, totalBet()) == totalBet())
        return;
    updateOnBetChanged();
    updateTickup();
}

void PlayerProgressiveJackpotFireJackpotView::updateOnBetChanged()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.updateOnBetChanged">(this))
        return;
    // A new bet changes the seed but keeps what the spins have added. With a seed factor of 10 and
    // 30 won so far, going from 50 to 100 changes the total from 530 to 1030.
    base = seedAmount();
    jumpBelow(base + winSoFar);
}

void PlayerProgressiveJackpotFireJackpotView::onSpinStarted()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.onSpinStarted">(this))
        return;
    // A respin costs nothing.
    bool isRespin = SlotMachinePm::instance->isRespinRequiredByCurrentRoomState();
    if (isRespin || ContestHelper::isContestActive() || !isQualifiedNow())
        return;
    // With an addition factor of 0.01, a spin at a total bet of 100 adds 1. The sum grows without
    // a view too and is displayed once there is one.
    winSoFar += totalBet() * jackpotReward->jackpotTotalBetAdditionFactor;
    if (_view)
        updateTickup();
}

// The duration grows with the distance to the target, so that the amount always counts at the same speed.
void PlayerProgressiveJackpotFireJackpotView::updateTickup()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.updateTickup">(this))
        return;
    double addition = totalBet() * jackpotReward->jackpotTotalBetAdditionFactor;
    // The backlog must be taken before countTo overwrites the old target. If that target is 110,
    // the label shows 106 and a spin adds 2, the backlog of 4 equals two additions. With a step of
    // 1 second, the 6 up to 112 then take 3 seconds. The lower bound of 0 covers a label that is
    // above the target, and an addition of 0 gives a single step.
    double backlog = std::max(_lastTargetAmount - jackpotAmountTickupHelper->value(), 0.);
    countTo(base + winSoFar, stepDuration() * (1 + (addition > 0 ? backlog / addition : 0)));
}

void PlayerProgressiveJackpotFireJackpotView::fastTickup(double winAmount)
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.fastTickup">(this, winAmount))
        ProgressiveFireJackpotRewardView::fastTickup(winAmount);
}

Ref<ITask> PlayerProgressiveJackpotFireJackpotView::getResetTask()
{
    if (auto replaced = notifyAspect<"PlayerProgressiveJackpotFireJackpotView.getResetTask", Ref<ITask>>(this))
        return *replaced;
    return ProgressiveFireJackpotRewardView::getResetTask();
}

void PlayerProgressiveJackpotFireJackpotView::reset()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.reset">(this))
        return;
    // winSoFar is cleared first, because updateTickup adds it to the base. With a seed of 500 and
    // a starting share of 0.9, the label then jumps to 450 and counts up to 500.
    winSoFar = 0;
    jumpBelow(base = seedAmount());
    moveToOriginalZOrder();
    updateTickup();
}

void PlayerProgressiveJackpotFireJackpotView::beforeShowResetAnimation()
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.beforeShowResetAnimation">(this))
        ProgressiveFireJackpotRewardView::beforeShowResetAnimation();
}

void PlayerProgressiveJackpotFireJackpotView::moveToOriginalZOrderRequest()
{
    // The clip's event arrives here, whereas reset calls moveToOriginalZOrder directly. A hook on
    // this method therefore affects only the event.
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.moveToOriginalZOrderRequest">(this))
        moveToOriginalZOrder();
}

void PlayerProgressiveJackpotFireJackpotView::moveToOriginalZOrder()
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.moveToOriginalZOrder">(this))
        ProgressiveFireJackpotRewardView::moveToOriginalZOrder();
}

void PlayerProgressiveJackpotFireJackpotView::destroy()
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.destroy">(this))
        ProgressiveFireJackpotRewardView::destroy();
}

// ---- Progressive rewards whose amount the server reports ----

void BetProgressiveJackpotFireJackpotView::initFirstPhase()
{
    ProgressiveFireJackpotRewardView::initFirstPhase();
    // Reports may arrive before the package. They are then kept in winSoFar and counted on the
    // helper from the constructor, and initViewOnPakLoaded displays the latest amount.
    SlotRoomFireJackpotPm::instance->fireJackpotUpdated()->add(
        this, &BetProgressiveJackpotFireJackpotView::onFireJackpotUpdated);
}

void BetProgressiveJackpotFireJackpotView::initViewOnPakLoaded(Ref<RaraClip> view)
{
    ProgressiveFireJackpotRewardView::initViewOnPakLoaded(view);
    countAnew();
}

void BetProgressiveJackpotFireJackpotView::onBetChanged(double newBet)
{
    ProgressiveFireJackpotRewardView::onBetChanged(newBet);
    // The base class leaves currentBet alone, so it still holds the old bet here. countAnew
    // updates it.
    if (currentBet != totalBet())
        countAnew();
}

void BetProgressiveJackpotFireJackpotView::countAnew()
{
    currentBet = totalBet();
    // With a seed of 500, 30 won so far and a starting share of 0.9, the label jumps to 477 and
    // then counts to 530.
    jumpBelow(seedAmount() + winSoFar);
    countTo(seedAmount() + winSoFar, stepDuration());
}

void BetProgressiveJackpotFireJackpotView::onFireJackpotUpdated()
{
    auto model = SlotRoomFireJackpotPm::instance;
    Text jackpot = _fireJackpotView->fireJackpot()->programName;
    // A negative amount is no usable report: without a pending win it is ignored and the old
    // amount stays. With a pending win it is stored as 0, and the label keeps its amount until
    // reset.
    double told = model->getBetProgressiveJackpotWinSoFar(jackpot, _reward->programName);
    // The reels are still spinning. The reset amount is shown only after the win was displayed.
    if (!model->getWinningRewardsForFireJackpotProgramNameAndRewardProgramName(jackpot, _reward->programName)
            ->isEmpty())
        winSoFar = std::max(told, 0.);
    else if (told >= 0)
        countTo(seedAmount() + (winSoFar = told), stepDuration());
}

void BetProgressiveJackpotFireJackpotView::reset()
{
    moveToOriginalZOrder();
    // winSoFar isn't cleared here, because onFireJackpotUpdated has already stored the server's
    // amount while the win was pending. Clearing it would lose what was added since.
    countAnew();
}
