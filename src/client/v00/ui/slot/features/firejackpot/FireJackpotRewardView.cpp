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

using RewardView = FireJackpotRewardView;
using Progressive = ProgressiveFireJackpotRewardView;
using OfPlayer = PlayerProgressiveJackpotFireJackpotView;
using OfBets = BetProgressiveJackpotFireJackpotView;

static constexpr const char* kAmountLabel = "jackpotAmountLabel";
static constexpr const char* kBackInPlace = "move-to-original-z-order";

static double totalBet() { return NewTotalBetManager::instance->totalBet(); }

static Ref<Signal<>> spinStarted() { return SlotRoomManager::instance->slotReelsManager()->spinStarted(); }

Ref<RewardView> RewardView::create(Ref<FireJackpotReward> reward, Ref<FireJackpotView> view)
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.create", Ref<RewardView>>(reward, view))
        return *replaced;
    Ref<RewardView> created;
    if (as<BetFactorFireJackpotReward>(reward))
        created = make<BetFactorFireJackpotView>(reward, view);
    else if (as<MiniGameFireJackpotReward>(reward))
        created = make<MiniGameFireJackpotView>(reward, view);
    else if (auto ofPlayer = as<PlayerProgressiveJackpotFireJackpotReward>(reward))
        created = make<OfPlayer>(ofPlayer, view);
    else if (auto ofBets = as<BetProgressiveJackpotFireJackpotReward>(reward))
        created = make<OfBets>(ofBets, view);
    return notifyAspect<"FireJackpotRewardView.create.after", Ref<RewardView>>(reward, view, created).value_or(created);
}

RewardView::FireJackpotRewardView(Ref<FireJackpotReward> reward, Ref<FireJackpotView> fireJackpotView)
    : _reward(reward), _fireJackpotView(fireJackpotView), currentBet(totalBet())
{
}

void RewardView::initFirstPhase() { notifyAspect<"FireJackpotRewardView.initFirstPhase">(this); }

void RewardView::initViewOnPakLoaded(Ref<RaraClip> view)
{
    if (notifyAspect<"FireJackpotRewardView.initViewOnPakLoaded">(this, view))
        return;
    _view = view;
    GuiUtils::putViewManager(view, Ref(this));
    _sounds = _fireJackpotView->sounds();
    _configuration = _fireJackpotView->fireJackpotConfiguration();
    initBetToQualify();
    giftImage = view->fishRaraClip("giftImage");
    wasQualified = isQualifiedNow();
    updateGiftImageState();
    SlotMachinePm::instance->betChangedSignal()->add(this, &RewardView::onBetChanged);
    spinStarted()->add(this, &RewardView::onSpinStarted);
}

void RewardView::destroy()
{
    if (notifyAspect<"FireJackpotRewardView.destroy">(this))
        return;
    endCallbacks(this);
    _onAnimationCompleteSignal->removeAll();
    _view = giftImage = _minBetHolder = _maxBetHolder = nullptr;
}

// ---- Whether the bet qualifies ----

bool RewardView::isQualifiedNow()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.isQualifiedNow", bool>(this))
        return *replaced;
    return !isUnderQualifiedNow() && !isOverQualifiedNow();
}

bool RewardView::isUnderQualifiedNow()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.isUnderQualifiedNow", bool>(this))
        return *replaced;
    return totalBet() < _reward->minBetToQualify;
}

bool RewardView::isOverQualifiedNow()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.isOverQualifiedNow", bool>(this))
        return *replaced;
    return totalBet() >= _reward->maxBetToQualify;
}

void RewardView::initBetToQualify()
{
    if (notifyAspect<"FireJackpotRewardView.initBetToQualify">(this))
        return;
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

void RewardView::showLimits()
{
    GuiUtils::setVisible(_minBetHolder, isUnderQualifiedNow());
    GuiUtils::setVisible(_maxBetHolder, isOverQualifiedNow());
}

void RewardView::onSpinStarted()
{
    if (notifyAspect<"FireJackpotRewardView.onSpinStarted">(this))
        return;
    GuiUtils::hideObject(_minBetHolder);
    GuiUtils::hideObject(_maxBetHolder);
}

void RewardView::onBetChanged(double newBet)
{
    if (notifyAspect<"FireJackpotRewardView.onBetChanged">(this, newBet) || !_view)
        return;
    updateGiftImageState();
    showCorrectIndicationPanel();
    playQualifiedSound();
    showLimits();
    wasQualified = isQualifiedNow();
}

void RewardView::updateGiftImageState()
{
    if (!notifyAspect<"FireJackpotRewardView.updateGiftImageState">(this) && giftImage)
        ClipUtils::gotoAndStopIfExists(giftImage, isQualifiedNow() ? "#Qualified" : "#NonQualified");
}

Text RewardView::getFrameLabel()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.getFrameLabel", Text>(this))
        return *replaced;
    if (isQualifiedNow() == wasQualified)
        return nullptr;
    return wasQualified ? "#ShowNonQualified" : "#FromNonToQualified";
}

void RewardView::showCorrectIndicationPanel()
{
    if (notifyAspect<"FireJackpotRewardView.showCorrectIndicationPanel">(this))
        return;
    Text label = getFrameLabel();
    if (!label)
        return;
    moveToFrontIfNeeded();
    if (!ClipUtils::gotoAndPlayIfExists(_view, label, {this, &RewardView::onAnimationComplete}))
        NativeStageMessage::showNotification("Can't find frame label: " + label);
}

void RewardView::onAnimationComplete()
{
    if (!notifyAspect<"FireJackpotRewardView.onAnimationComplete">(this))
        _onAnimationCompleteSignal->dispatch();
}

void RewardView::playQualifiedSound()
{
    if (!notifyAspect<"FireJackpotRewardView.playQualifiedSound">(this) && isQualifiedNow() != wasQualified)
        (wasQualified ? _sounds->IndicationNonQualified : _sounds->IndicationQualified)->play();
}

void RewardView::moveToFrontIfNeeded()
{
    if (notifyAspect<"FireJackpotRewardView.moveToFrontIfNeeded">(this))
        return;
    if (_view && _view->getClientProperty("shouldMoveToFront", true).toBoolean())
        GuiUtils::moveToFront(_view);
}

// ---- Displaying a win ----

bool RewardView::showsWins() const { return _view && _configuration->shouldShowWinOnRewardView(_reward->programName); }

bool RewardView::shouldInstallDimmerSymbolsWinAnimation()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.shouldInstallDimmerSymbolsWinAnimation", bool>(this))
        return *replaced;
    return _configuration && _configuration->shouldInstallDimmerOnSymbolsWinAnimation();
}

Ref<ITask> RewardView::getWinTask()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardView.getWinTask", Ref<ITask>>(this))
        return *replaced;
    if (!showsWins())
        return make<NoOpTask>();
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &RewardView::moveToFrontIfNeeded});
    tasks->appendMethod({this, &RewardView::playWinOnIndicationSound});
    tasks->appendMethod({this, &RewardView::notifyWinTaskStarting});
    tasks->appendMethod({this, &RewardView::vibrateOnRewardIndicationWin});
    // A clip that isn't on the stage doesn't play, so the task would never end.
    if (_view->stage())
        tasks->appendClipPlay(_view, "#Win");
    tasks->appendMethod({this, &RewardView::notifyWinTaskEnding});
    return tasks;
}

void RewardView::playWinOnIndicationSound()
{
    if (!notifyAspect<"FireJackpotRewardView.playWinOnIndicationSound">(this))
        _sounds->JackpotWinOnIndication->play();
}

void RewardView::notifyWinTaskStarting()
{
    if (notifyAspect<"FireJackpotRewardView.notifyWinTaskStarting">(this))
        return;
    for (auto* name : {"FireJackpotRewardView.WinTask.Starting", "FireJackpotRewardView.WinTask.Staring"})
        RaraClipSharedSignal::getSignal(name)->dispatch(arrayOf(_view, _reward));
}

void RewardView::vibrateOnRewardIndicationWin()
{
    if (!notifyAspect<"FireJackpotRewardView.vibrateOnRewardIndicationWin">(this))
        SlotVibrationHelper::instance->vibrate(VibrationEvent::FireJackpotIndicationWin);
}

void RewardView::notifyWinTaskEnding()
{
    if (!notifyAspect<"FireJackpotRewardView.notifyWinTaskEnding">(this))
        RaraClipSharedSignal::getSignal("FireJackpotRewardView.WinTask.Ending")->dispatch(arrayOf(_view, _reward));
}

// ---- Rewards that multiply the bet ----

void BetFactorFireJackpotView::initViewOnPakLoaded(Ref<RaraClip> view)
{
    RewardView::initViewOnPakLoaded(view);
    showAmount();
}

void BetFactorFireJackpotView::onBetChanged(double newBet)
{
    RewardView::onBetChanged(newBet);
    showAmount();
}

void BetFactorFireJackpotView::showAmount()
{
    if (auto reward = as<BetFactorFireJackpotReward>(_reward); reward && _view)
        ContainerUtils::updateSmartTextFieldNumber(_view, kAmountLabel, reward->betFactor * totalBet());
}

// ---- Progressive rewards ----

Progressive::ProgressiveFireJackpotRewardView(Ref<ProgressiveFireJackpotReward> reward, Ref<FireJackpotView> view)
    : RewardView(reward, view), jackpotReward(reward), jackpotAmountTickupHelper(make<NumberTickupHelper>()),
      winSoFar(reward->winSoFarOnRoomLogin)
{
}

void Progressive::initViewOnPakLoaded(Ref<RaraClip> view)
{
    RewardView::initViewOnPakLoaded(view);
    if (auto counter = TickupHelper::fish(view, kAmountLabel))
        jackpotAmountTickupHelper = counter;
    _lastTargetAmount = seedAmount() + winSoFar;
    indexInParent = GuiUtils::getIndexInParent(view);
}

void Progressive::destroy()
{
    if (_view)
        _view->removeEventListener(kBackInPlace, {this, &Progressive::moveToOriginalZOrderRequest});
    RewardView::destroy();
    jackpotAmountTickupHelper->destroy();
}

double Progressive::seedAmount() const { return totalBet() * jackpotReward->jackpotTotalBetSeedFactor; }

double Progressive::stepDuration() const
{
    double seconds = _configuration ? _configuration->getJackpotTickupDurationPerAddition() : NaN;
    return std::isnan(seconds) ? 1 : seconds;
}

void Progressive::jumpBelow(double amount)
{
    double share = _configuration ? _configuration->getJackpotStartingValuePercentageBeforeTickup() : NaN;
    _lastTargetAmount = std::isnan(share) ? amount : share * amount;
    jackpotAmountTickupHelper->clearAndSetValue(_lastTargetAmount);
}

void Progressive::countTo(double amount, double seconds)
{
    jackpotAmountTickupHelper->tickup(_lastTargetAmount = amount, seconds);
}

void Progressive::fastTickup(double winAmount) { jackpotAmountTickupHelper->tickup(winAmount, 1); }

Ref<ITask> Progressive::getResetTask()
{
    auto tasks = make<TaskSequence>();
    if (showsWins() && _view->stage()) {
        tasks->appendMethod({this, &Progressive::beforeShowResetAnimation});
        tasks->appendClipPlay(_view, "#Reset");
    }
    tasks->appendMethod({this, &Progressive::reset});
    return tasks;
}

void Progressive::beforeShowResetAnimation()
{
    _view->addEventListener(kBackInPlace, {this, &Progressive::moveToOriginalZOrderRequest});
}

void Progressive::moveToOriginalZOrder()
{
    if (!_view)
        return;
    _view->removeEventListener(kBackInPlace, {this, &Progressive::moveToOriginalZOrderRequest});
    if (auto parent = _view->parent())
        parent->addChildAt(_view, std::clamp(indexInParent, 0, parent->numChildren() - 1));
}

// ---- Progressive rewards that grow with the player's own spins ----

void OfPlayer::initFirstPhase()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.initFirstPhase">(this))
        return;
    Progressive::initFirstPhase();
    spinStarted()->add(this, &OfPlayer::onSpinStarted);
    SlotRoomSignals::instance->slotRoomAddedToStage()->addOnce(this, &OfPlayer::onRoomBecameVisible);
}

void OfPlayer::initViewOnPakLoaded(Ref<RaraClip> view)
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.initViewOnPakLoaded">(this, view))
        return;
    Progressive::initViewOnPakLoaded(view);
    if (roomBecameVisible)
        updateOnRoomBecameVisible();
    else
        shouldUpdateOnlyOnRoomBecameVisible = true;
}

void OfPlayer::onRoomBecameVisible()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.onRoomBecameVisible">(this))
        return;
    roomBecameVisible = true;
    if (shouldUpdateOnlyOnRoomBecameVisible)
        updateOnRoomBecameVisible();
}

void OfPlayer::updateOnRoomBecameVisible()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.updateOnRoomBecameVisible">(this))
        return;
    // The bet may have changed while the package was on its way.
    currentBet = totalBet();
    updateOnBetChanged();
    updateTickup();
}

void OfPlayer::onBetChanged(double newBet)
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.onBetChanged">(this, newBet))
        return;
    Progressive::onBetChanged(newBet);
    if (std::exchange(currentBet, totalBet()) == totalBet())
        return;
    updateOnBetChanged();
    updateTickup();
}

void OfPlayer::updateOnBetChanged()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.updateOnBetChanged">(this))
        return;
    base = seedAmount();
    jumpBelow(base + winSoFar);
}

void OfPlayer::onSpinStarted()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.onSpinStarted">(this))
        return;
    // A respin costs nothing.
    bool isRespin = SlotMachinePm::instance->isRespinRequiredByCurrentRoomState();
    if (isRespin || ContestHelper::isContestActive() || !isQualifiedNow())
        return;
    winSoFar += totalBet() * jackpotReward->jackpotTotalBetAdditionFactor;
    if (_view)
        updateTickup();
}

// The duration grows with the distance to the target, so that the amount always counts at the same speed.
void OfPlayer::updateTickup()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.updateTickup">(this))
        return;
    double addition = totalBet() * jackpotReward->jackpotTotalBetAdditionFactor;
    double backlog = std::max(_lastTargetAmount - jackpotAmountTickupHelper->value(), 0.);
    countTo(base + winSoFar, stepDuration() * (1 + (addition > 0 ? backlog / addition : 0)));
}

void OfPlayer::fastTickup(double winAmount)
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.fastTickup">(this, winAmount))
        Progressive::fastTickup(winAmount);
}

Ref<ITask> OfPlayer::getResetTask()
{
    if (auto replaced = notifyAspect<"PlayerProgressiveJackpotFireJackpotView.getResetTask", Ref<ITask>>(this))
        return *replaced;
    return Progressive::getResetTask();
}

void OfPlayer::reset()
{
    if (notifyAspect<"PlayerProgressiveJackpotFireJackpotView.reset">(this))
        return;
    winSoFar = 0;
    jumpBelow(base = seedAmount());
    moveToOriginalZOrder();
    updateTickup();
}

void OfPlayer::beforeShowResetAnimation()
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.beforeShowResetAnimation">(this))
        Progressive::beforeShowResetAnimation();
}

void OfPlayer::moveToOriginalZOrderRequest()
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.moveToOriginalZOrderRequest">(this))
        moveToOriginalZOrder();
}

void OfPlayer::moveToOriginalZOrder()
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.moveToOriginalZOrder">(this))
        Progressive::moveToOriginalZOrder();
}

void OfPlayer::destroy()
{
    if (!notifyAspect<"PlayerProgressiveJackpotFireJackpotView.destroy">(this))
        Progressive::destroy();
}

// ---- Progressive rewards whose amount the server reports ----

void OfBets::initFirstPhase()
{
    Progressive::initFirstPhase();
    SlotRoomFireJackpotPm::instance->fireJackpotUpdated()->add(this, &OfBets::onFireJackpotUpdated);
}

void OfBets::initViewOnPakLoaded(Ref<RaraClip> view)
{
    Progressive::initViewOnPakLoaded(view);
    countAnew();
}

void OfBets::onBetChanged(double newBet)
{
    Progressive::onBetChanged(newBet);
    if (currentBet != totalBet())
        countAnew();
}

void OfBets::countAnew()
{
    currentBet = totalBet();
    jumpBelow(seedAmount() + winSoFar);
    countTo(seedAmount() + winSoFar, stepDuration());
}

void OfBets::onFireJackpotUpdated()
{
    auto model = SlotRoomFireJackpotPm::instance;
    Text jackpot = _fireJackpotView->fireJackpot()->programName;
    double told = model->getBetProgressiveJackpotWinSoFar(jackpot, _reward->programName);
    // The reels are still spinning. The reset amount is shown only after the win was displayed.
    if (!model->getWinningRewardsForFireJackpotProgramNameAndRewardProgramName(jackpot, _reward->programName)
            ->isEmpty())
        winSoFar = std::max(told, 0.);
    else if (told >= 0)
        countTo(seedAmount() + (winSoFar = told), stepDuration());
}

void OfBets::reset()
{
    moveToOriginalZOrder();
    countAnew();
}
