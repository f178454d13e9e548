/*
 * Drives a bonus clip through two state objects, one for claiming and one for waiting.
 * updateState() destroys the old state and creates the one that canClaimNow() asks for. The states
 * call their owner when a claim has succeeded or the countdown has ended. New claim times are
 * written to ScheduledBonusPm, whose signal makes other views of the bonus follow. The constructor
 * only prepares the clip, so init() has to be called after it.
 */
#include "ui/scheduledbonus/ScheduledBonusView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/RaraClipTaggingHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "data/bonus/ScheduledBonus.h"
#include "data/minigame/MiniGame.h"
#include "data/vip/VipLevel.h"
#include "platform/display/OnStage.h"
#include "pm/CoinLedger.h"
#include "pm/ScheduledBonusPm.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/shop/PaymentType.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/vibration/VibrationService.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/minigame/MiniGameTaskFactory.h"

// Builds the request but doesn't send it; the caller does that with call(), after adding a failure
// handler if it needs one.
static Ref<OrvixRPC> createCall(Text method, const Ref<ScheduledBonus>& bonus, AnyFunction onAnswer)
{
    auto request = make<GenericData>()->add("bonusDefinitionId", bonus->definitionId);
    return make<OrvixRPC>("scheduledBonusFacade", method, request, onAnswer);
}

void ScheduledBonusView::onInitRequest(Ref<RaraClip> clip)
{
    // A clip that is tagged already has its view, so a repeated request doesn't create a second
    // one.
    if (RaraClipTaggingHelper::isRunningOrTagUntilRemovedFromStage(clip, "$_ScheduledBonusView"))
        return;
    if (auto bonus = ScheduledBonusPm::instance->getByProgramName(clip->getClientProperty("programName").to<Text>()))
        make<ScheduledBonusView>(bonus->definitionId, clip)->init();
}

ScheduledBonusView::ScheduledBonusView(double definitionId, Ref<RaraClip> clip)
    : _definitionId(definitionId), _clip(clip),
      _fallbackProgramName(clip->getClientProperty("scheduledBonusProgramName").to<Text>())
{
    GuiUtils::putViewManager(clip, Ref(this));
    clip->stop();
    showMiniGame();
    setDestroyOnRemovedFromStage(clip->getClientProperty("destroy_on_removed_from_stage", true).toBoolean());
}

// Looks the bonus up on each call instead of keeping it, so that the states work with what the
// model holds now.
Ref<ScheduledBonus> ScheduledBonusView::scheduledBonus() const
{
    auto bonus = ScheduledBonusPm::instance->getByDefinitionId(_definitionId);
    return bonus ? bonus : ScheduledBonusPm::instance->getByProgramName(_fallbackProgramName);
}

bool ScheduledBonusView::canClaimNow() const { return scheduledBonus()->canClaimNow(); }

void ScheduledBonusView::showMiniGame()
{
    auto info = _clip->fishRaraClip("miniGameInfo");
    auto bonus = scheduledBonus();
    if (!info || !bonus)
        return;
    if (bonus->miniGame)
        bonus->miniGame->decorate(info, PaymentType::Purchase);
    else
        info->gotoAndStop("#NoMiniGame");
}

void ScheduledBonusView::init()
{
    updateState();
    // Later, because the view in which the bonus was claimed updates itself.
    listenOnStage(_clip, ScheduledBonusPm::instance->updated(),
        {this, [this] { TimeoutHelper::invokeLater({this, &ScheduledBonusView::followModel}, 0); }});
}

void ScheduledBonusView::followModel()
{
    // The signal reports other bonuses too, and this runs later, when the clip may be gone. A
    // claim view exists while the bonus is shown as claimable. If that still agrees with the
    // model, the state is kept, so a running countdown isn't rebuilt. This is also the case after
    // a claim in this view, which has updated itself by then.
    if (_clip && canClaimNow() != bool(_claimView))
        updateState();
}

void ScheduledBonusView::updateState()
{
    // The answer to a claim can arrive after destroy().
    if (!_clip)
        return;
    destroyStates();
    if (canClaimNow()) {
        _claimView = make<ScheduledBonusClaimView>(_clip, this);
        _claimView->init();
    } else {
        _pendingView = make<ScheduledBonusPendingView>(_clip, this);
        _pendingView->init();
    }
}

void ScheduledBonusView::onResetButtonHookClicked()
{
    VibrationService::instance()->vibrateOnce(1000);
    createCall("_devHook_resetClaimTime", scheduledBonus(), {this, &ScheduledBonusView::onReset})->call();
}

void ScheduledBonusView::onReset(Ref<ScheduledBonus> bonus)
{
    // The model gets the new time first, because updateState() asks it which state to show. If the
    // pending view has gone in the meantime, only the model is updated.
    ScheduledBonusPm::instance->updateEarliestTimeToClaim(bonus->definitionId, bonus->earliestTimeToClaim);
    if (_pendingView)
        _pendingView->onBonusUpdated();
}

void ScheduledBonusView::setDestroyOnRemovedFromStage(bool destroy)
{
    if (destroy)
        _clip->addEventListener("removedFromStage", {this, &ScheduledBonusView::destroy});
    else
        _clip->removeEventListener("removedFromStage", {this, &ScheduledBonusView::destroy});
}

void ScheduledBonusView::destroyStates()
{
    _claimView = DestroyUtils::destroy(_claimView);
    _pendingView = DestroyUtils::destroy(_pendingView);
}

void ScheduledBonusView::destroy()
{
    if (!_clip)
        return;
    destroyStates();
    // Needs the clip, so it comes before the clip is dropped. The null clip then marks the view as
    // destroyed and makes a second call return early.
    setDestroyOnRemovedFromStage(false);
    _clip = nullptr;
}

// ---- The bonus can be claimed ----

void ScheduledBonusClaimView::init()
{
    // The label comes first, because the children looked up below belong to it.
    _clip->gotoAndStop("#Claim");
    auto bonus = _owner->scheduledBonus();
    // A player without a VIP level counts as level 1: a minimum of 1 admits them, a minimum of 2
    // doesn't.
    auto vipLevel = VipLevelPm::instance->getUserCurrentVipLevel();
    bool isOpen = UserPm::instance->canEnterMinLevelNumber(bonus->minimumXpLevel)
        && bonus->minimumVipLevel <= (vipLevel ? vipLevel->levelNumber : 1);
    ContainerUtils::setVisible(_clip, "lockedMessage", !isOpen);
    _button = _clip->fishSmartButton("claimButton");
    if (!_button)
        return;
    _button->setEnabled(isOpen);
    _button->clicked()->add(this, &ScheduledBonusClaimView::claim);
}

void ScheduledBonusClaimView::claim()
{
    // Disabled before the call is sent, so that a second click can't claim again while the answer
    // is pending. allowClaim() undoes this if the call fails.
    _button->setEnabled(false);
    auto call = createCall("claimBonus", _owner->scheduledBonus(), {this, &ScheduledBonusClaimView::onClaimed});
    call->onFailure({this, &ScheduledBonusClaimView::allowClaim})->call();
}

void ScheduledBonusClaimView::allowClaim()
{
    if (_button)
        _button->setEnabled(true);
}

void ScheduledBonusClaimView::onClaimed(Ref<ScheduledBonusClaimResponse> response)
{
    // The button also tells whether this view still exists, as destroy() clears it. If it does,
    // the coins still have to move to the top bar, so the credit is shown later. Otherwise nothing
    // moves, and it is shown at once.
    if (response->bonusAmount > 0) {
        CoinLedger::credit(
            response->bonusAmount, response, _button ? CoinLedger::Show::Later : CoinLedger::Show::AtOnce);
        LobbySoundPlayer::instance()->playSound(LobbySoundRole::BonusClaim);
        if (_button)
            CoinsLauncherHelper::moveCoinsToTopBar(_clip);
    }
    // The model must know the new time before updateState() asks it, or the claim button would
    // appear again. updateState() also destroys this view, so only `response` is used after it.
    ScheduledBonusPm::instance->updateEarliestTimeToClaim(response->definitionId, response->earliestTimeToClaim);
    _owner->updateState();
    if (response->miniGameData)
        MiniGameTaskFactory::createMiniGamePopupOrTask("ScheduledBonus", response->miniGameData)->execute();
}

void ScheduledBonusClaimView::destroy() { _button = DestroyUtils::destroy(_button); }

// ---- The player has to wait ----

void ScheduledBonusPendingView::init()
{
    _clip->gotoAndStop("#Pending");
    double due = _owner->scheduledBonus()->earliestTimeToClaim;
    if (auto label = _clip->fishSmartTextField("timeLeftLabel"))
        _countdown = CountdownTimer::install(label, due, {this, &ScheduledBonusPendingView::onDue});
    _resetButton = _clip->fishSmartButton("resetButton");
    if (!_resetButton)
        return;
    _resetButton->setVisible(ApplicationPm::isDevModeOrTestPlayer());
    _resetButton->clicked()->add(_owner, &ScheduledBonusView::onResetButtonHookClicked);
}

void ScheduledBonusPendingView::onDue()
{
    // The time is written back unchanged, just to make the model send its signal.
    auto bonus = _owner->scheduledBonus();
    // This also updates the indicators of the bonus.
    ScheduledBonusPm::instance->updateEarliestTimeToClaim(bonus->definitionId, bonus->earliestTimeToClaim);
    // Later, because this can be called within init().
    _timeoutId = TimeoutHelper::invokeLater({this, &ScheduledBonusPendingView::onBonusUpdated}, 0);
}

void ScheduledBonusPendingView::destroy()
{
    // Without this, a switch scheduled by onDue() would make the owner rebuild its state after
    // this view has been destroyed.
    TimeoutHelper::clearTimeoutById(_timeoutId);
    _countdown = DestroyUtils::destroy(_countdown);
    _resetButton = DestroyUtils::destroy(_resetButton);
}
