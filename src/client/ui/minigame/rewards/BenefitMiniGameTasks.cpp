/*
 * Turns reward data into short tasks that show a clip and hand the reward to the shared model it
 * belongs to. Most tasks pass their data and a clip name to PlainRewardMiniGameTask and override
 * its hooks: fillView() writes into the clip, and grantImpl() applies the reward. They keep the
 * data a second time under its own type, so that the hooks can read its fields. The hidden object
 * and the popup have no such clip; they do their work in executeWithoutPopupImpl() and must
 * dispatch their completion themselves.
 */
#include "ui/minigame/rewards/BenefitMiniGameTasks.h"

#include "GameClock.h"
#include "common/gui/TemplateLabelHelper.h"
#include "common/sound/GameSoundMixerSource.h"
#include "data/bonus/UserPeriodicBonus.h"
#include "data/cashback/CashBackData.h"
#include "data/dynamiccontent/XpPromotion.h"
#include "data/minigame/ProductOfferMiniGames.h"
#include "data/minigame/RewardMiniGameData.h"
#include "data/promotion/RewardPayloads.h"
#include "data/rewardclub/RewardClubData.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/CashBackPm.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/LobbyPm.h"
#include "pm/PeriodicBonusPm.h"
#include "pm/RewardClubPm.h"
#include "pm/XpPromotionPm.h"
#include "pm/shop/ShopCouponPm.h"
#include "pm/shop/ShopPm.h"
#include "pm/vip/VipLevelPm.h"
#include "ui/hiddenobjects/HiddenObjectsManager.h"

using Source = GameSoundMixerSource;
constexpr auto fill = TemplateLabelHelper::updateSmartTextField;

static Text popupOf(const char* kind) { return Text("com.orvanta.minigame.") + kind + "Popup"; }

// Offers are optional in a reward, so callers pass the field as it is and a null list is skipped
// here.
static void addOffers(const Ref<List<Ref<ProductOffer>>>& offers)
{
    if (offers)
        ShopPm::instance->addProductOffers(offers);
}

// ---- Double XP ----

DoubleXpMiniGameTask::DoubleXpMiniGameTask(Ref<DoubleXpMiniGameData> data)
    : PlainRewardMiniGameTask(data, popupOf("DoubleXp"), Source::DoubleXpMiniGame), _reward(data)
{
}

void DoubleXpMiniGameTask::fillView() { countDownTo(_reward->expiryDate); }
void DoubleXpMiniGameTask::grantImpl()
{
    // Only the end of the promotion comes from the reward; the factor is fixed at 2. The date is
    // the one that fillView() counts down to, so display and effect end together.
    XpPromotionPm::instance->setXpPromotion(make<XpPromotion>(2, _reward->expiryDate));
}

// ---- A VIP boost ----

VipBoostMiniGameTask::VipBoostMiniGameTask(Ref<VipBoostMiniGameData> data)
    : PlainRewardMiniGameTask(data, popupOf("VipBoost"), Source::VipBoostMiniGame), _reward(data)
{
}

void VipBoostMiniGameTask::fillView() { VipBoostMiniGame::updateFields(_mainView, _reward->activeMinutes); }

void VipBoostMiniGameTask::grantImpl()
{
    // The offers, the assets and the boost are checked one by one, so a reward that lacks one of
    // them still delivers the others.
    addOffers(_reward->productOffers);
    if (_reward->assets)
        DynamicAssetsPm::instance->updateNewSegmented(_reward->assets);
    if (_reward->vipBoost)
        VipLevelPm::instance->activateVipBoost(_reward->vipBoost);
}

// ---- A turbo bonus ----

TurboBonusMiniGameTask::TurboBonusMiniGameTask(Ref<TurboBonusMiniGameData> data)
    : PlainRewardMiniGameTask(data, popupOf("TurboBonus"), Source::FasterPeriodicBonusMiniGame), _reward(data)
{
}

void TurboBonusMiniGameTask::grantImpl()
{
    auto model = PeriodicBonusPm::instance;
    // A time that has been reached, including exactly now, applies the faster bonus at once. With
    // a current time of 5000, a claim time of 5000 takes this branch, while 5001 is only written
    // into the existing bonus. If no periodic bonus is present, a future time has nowhere to go
    // and is dropped.
    if (_reward->earliestTimeToClaim <= GameClock::instance->nowTime())
        model->applyFasterBonus();
    else if (model->periodicBonus)
        model->periodicBonus->earliestTimeToClaim = _reward->earliestTimeToClaim;
}

// ---- All slots open ----

AllSlotsOpenMiniGameTask::AllSlotsOpenMiniGameTask(Ref<AllSlotsOpenMiniGameData> data)
    : PlainRewardMiniGameTask(data, popupOf("AllSlotsOpen"), Source::AllSlotsOpenMiniGame), _reward(data)
{
}

void AllSlotsOpenMiniGameTask::fillView() { countDownTo(_reward->expiryDate); }
void AllSlotsOpenMiniGameTask::grantImpl() { LobbyPm::instance->openAllSlots(); }

// ---- A reward club ----

RewardClubMiniGameTask::RewardClubMiniGameTask(Ref<RewardClubMiniGameData> data)
    : PlainRewardMiniGameTask(data, popupOf("RewardClub"), Source::RewardClubMiniGame), _reward(data)
{
}

// Both the label and the payment take the amount from here, so the player is paid what the clip
// shows.
double RewardClubMiniGameTask::coins() { return _reward->winAmount(); }

void RewardClubMiniGameTask::fillView()
{
    fill(_mainView, "daysLeftLabel", _reward->daysLeft);
    fill(_mainView, "winAmountLabel", coins());
}

void RewardClubMiniGameTask::grantImpl()
{
    addCoins(coins());
    RewardClubPm::instance->addOrUpdateRewardClub(_reward->rewardClubId, _reward->daysLeft);
}

// ---- Free spins on Julius ----

JuliusFreeSpinsMiniGameTask::JuliusFreeSpinsMiniGameTask(Ref<JuliusMiniGameData> data)
    : PlainRewardMiniGameTask(data, popupOf("JuliusFreeSpins")), _reward(data)
{
}

// Only fills in labels. This class has no grantImpl() of its own, as the machine's state already
// holds the spins.
void JuliusFreeSpinsMiniGameTask::fillView()
{
    fill(_mainView, "freeSpinsQuantityLabel", _reward->freeSpinsCount);
    fill(_mainView, "multiplierLabel", _reward->multiplier);
}

// ---- A coupon ----

ShopCouponMiniGameTask::ShopCouponMiniGameTask(Ref<ShopCouponMiniGameData> data)
    : PlainRewardMiniGameTask(data, popupOf("ShopCoupon"), Source::ShopCouponMiniGame), _reward(data)
{
}

void ShopCouponMiniGameTask::fillView()
{
    fill(_mainView, "coinsFactorLabel", Text::of(_reward->coinsFactor));
    // The countdown uses the same expiry time that grantImpl() gives to the coupon.
    countDownTo(_reward->expiryTime);
}

void ShopCouponMiniGameTask::grantImpl()
{
    ShopCouponPm::instance->updateCoupon(_reward->coinsFactor, _reward->expiryTime);
}

// ---- Cash back ----

CashBackMiniGameTask::CashBackMiniGameTask(Ref<CashBackMiniGameData> data)
    : PlainRewardMiniGameTask(data, popupOf("CashBack")), _reward(data)
{
}

void CashBackMiniGameTask::fillView()
{
    // Without an active cash back there is no expiry to count down to. grantImpl() makes the same
    // check, so such a reward shows its clip but activates nothing.
    if (_reward->activeCashBack)
        countDownTo(_reward->activeCashBack->expirationTime);
}

void CashBackMiniGameTask::grantImpl()
{
    if (_reward->activeCashBack)
        CashBackPm::instance->activateCashBack(_reward->activeCashBack);
}

// ---- A hidden object ----

Ref<MiniGameData> HiddenObjectsMiniGameTask::gameData() { return _data; }

// The parameter is ignored, which is why startGameImpl() can pass nullptr. Completion follows
// right after the queueing, so later tasks don't wait for the player to find the object.
void HiddenObjectsMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    HiddenObjectsManager::instance->enqueueRevealTask(_data);
    dispatchComplete();
}

// ---- Scheduled content ----

Ref<MiniGameData> PopupMiniGameTask::gameData() { return _data; }
void PopupMiniGameTask::grantImpl() { addOffers(_data->productOffers); }

void PopupMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    // Grants before the popup is made, so that the offers are in the shop by the time the player
    // sees it. The grant also happens if there is no asset to show.
    grant();
    if (!_data->dynamicAsset)
        return dispatchComplete();
    auto popup = make<DynamicAssetPopup>(_data->dynamicAsset);
    // The popup's end is the task's end. The listener is added before show(), so that a popup that
    // closes immediately is not missed.
    popup->getCompleteSignal()->addOnce(this, &PopupMiniGameTask::dispatchComplete);
    popup->show();
}
