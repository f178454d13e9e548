/*
 * Counts down to the periodic bonus, lets the player claim it and celebrates the prize, with one
 * view for each of the two phases. Both views hold the area that shows them and ask it to choose
 * again: the countdown once the bonus is due, the claim view as a step of its celebration.
 * Claiming goes from the click through the model to a static response handler, which finds the
 * view on display through the shared _current.
 */
#include "ui/lobby/bonusarea/PeriodicBonusViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/bonus/UserPeriodicBonus.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/CoinLedger.h"
#include "pm/PeriodicBonusPm.h"
#include "pm/UserPm.h"
#include "services/externalads/ExternalAdsService.h"
#include "services/externalads/MobileExternalAdsService.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/LobbyRaraPaks.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/lobby/bonusarea/LobbyBonusArea.h"
#include "ui/minigame/MiniGameTaskFactory.h"

// ---- Countdown ----

Ref<List<Text>> PeriodicBonusTimePendingView::getPakUrls()
{
    auto urls = make<List<Text>>();
    urls->push(BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/lobby/periodic-bonus-pending.starpak"));
    return urls;
}

void PeriodicBonusTimePendingView::init()
{
    _component = GuiUtils::createClip("com.orvanta.lobby.PeriodicBonusTimePending");
}

void PeriodicBonusTimePendingView::onShown()
{
    _countdown = CountdownTimer::install(_component->fishSmartTextField("timeLeftLabel"),
        PeriodicBonusPm::instance->periodicBonus->earliestTimeToClaim, {this, &PeriodicBonusTimePendingView::onDue});
}

// Clamping turns a time left of -2 into a delay of 0, while 3 stays 3.
void PeriodicBonusTimePendingView::onDue()
{
    // The update must not happen during the change that shows this view, nor before the bonus is really due.
    TimeoutHelper::invokeLater({this, [this] { _area->updateStateByModel(); }},
        std::max(PeriodicBonusPm::instance->getTimeLeftUntilUserCanClaimBonus(), 0.));
}

void PeriodicBonusTimePendingView::destroy()
{
    // Comes first, so that the delayed update from onDue can't reach the area after this view is
    // gone.
    endCallbacks(this);
    _countdown = DestroyUtils::destroy(_countdown);
    _component = nullptr;
}

// ---- Claim ----

Text PeriodicBonusClaimView::getPakUrl()
{
    Text own = PeriodicBonusPm::instance->periodicBonus->pakUrl;
    return own ? own
               : BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/lobby/periodic-bonus-claim.starpak");
}

Ref<ITask> PeriodicBonusClaimView::getLoadPakTask(Ref<AvailabilityLevel> level)
{
    Text url = getPakUrl();
    LobbyRaraPaks::add(url);
    return make<RaraPakAvailabilityTask>(url, level);
}

void PeriodicBonusClaimView::init()
{
    _component = GuiUtils::createClip("com.orvanta.lobby.PeriodicBonusClaim");
    ContainerUtils::setVisible(_component, "biggerPrize", PeriodicBonusPm::instance->periodicBonus->biggerPrize);
    _button = _component->fishSmartButton("claimButton");
    _button->clicked()->add(this, &PeriodicBonusClaimView::claim);
    PeriodicBonusPm::instance->claimFailed->add(this, &PeriodicBonusClaimView::allowClaim);
    _current = this;
}

void PeriodicBonusClaimView::claim()
{
    // Blocks a second claim while this one is under way; allowClaim lifts the block if it fails.
    _button->setEnabled(false);
    // Listens before the request goes out, so that even an immediate response is caught.
    PeriodicBonusPm::instance->periodicBonusResponse()->addOnce(&PeriodicBonusClaimView::onClaimed);
    PeriodicBonusPm::instance->claimPeriodicBonus();
}

void PeriodicBonusClaimView::allowClaim() { _button->setEnabled(true); }

void PeriodicBonusClaimView::onClaimed(Ref<PeriodicBonusClaimResponse> response)
{
    // The local reference keeps the view alive if the steps below make the lobby replace it and
    // clear _current.
    auto view = _current;
    // If the view is on stage, the ledger is told to show the new balance later, because celebrate
    // takes care of that. Otherwise nothing here would do so, and it is shown at once.
    bool isSeen = view && view->_component->stage();
    // A mini-game pays its prize itself.
    if (auto gift = as<MiniGamePeriodicBonusGift>(response->gift); gift && gift->miniGameData)
        MiniGameTaskFactory::createMiniGamePopupOrTask("PeriodicBonus", gift->miniGameData)->execute();
    else
        CoinLedger::takeBalance(
            response->newUserBalance, response, isSeen ? CoinLedger::Show::Later : CoinLedger::Show::AtOnce);
    if (isSeen)
        view->celebrate(response);
}

void PeriodicBonusClaimView::celebrate(Ref<PeriodicBonusClaimResponse> response)
{
    // The response may meet a newer view than the one that sent the claim, and that one's button
    // is still enabled.
    _button->setEnabled(false);
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::BonusClaim);
    auto tasks = make<TaskSequence>();
    if (auto coins = as<CoinsPeriodicBonusGift>(response->gift)) {
        ContainerUtils::updateSmartTextFieldWithSingleParam(_component, "amountLabel", coins->amount);
        CoinsLauncherHelper::moveCoinsToTopBar(_button->raraClip());
        tasks->appendClipPlay(_component, "#Claimed");
    } else {
        // No coins fly for other prizes, so the visible balance is brought up to date here.
        UserPm::instance->updateVisualBalanceFromModel();
    }
    // Waits in the sequence until "#Claimed" has played, as the update may replace this view.
    tasks->appendMethod({_area, &LobbyBonusArea::updateStateByModel}, {true});
    if (as<CoinsPeriodicBonusGift>(response->gift))
        tasks->appendTask(
            ExternalAdsService::instance->getShowInterstitialTask(InterstitialEvent::CollectPeriodicBonus));
    tasks->execute();
}

void PeriodicBonusClaimView::destroy()
{
    if (auto pm = PeriodicBonusPm::instance)
        pm->claimFailed->remove(this, &PeriodicBonusClaimView::allowClaim);
    _button = DestroyUtils::destroy(_button);
    _component = nullptr;
    // A newer view may have set itself in init before this one is destroyed, and must stay
    // registered.
    if (_current == this)
        _current = nullptr;
}
