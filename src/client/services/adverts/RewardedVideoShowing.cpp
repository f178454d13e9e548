#include "services/adverts/RewardedVideoShowing.h"

#include "GameSignals.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/sound/GameSoundMixer.h"
#include "common/utils/TimeoutHelper.h"
#include "data/adverts/RewardedVideo.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/shop/ProductOffer.h"
#include "platform/log/Log.h"
#include "pm/XpPromotionPm.h"
#include "pm/adverts/RewardedVideoAppearancePm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCError.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PaymentsService.h"
#include "services/shop/PurchaseRecords.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

constexpr int kClaimTries = 3;
// In milliseconds.
constexpr int kBetweenClaims = 2000;

RewardedVideoShowing::RewardedVideoShowing(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession)
    : productOfferId(productOffer ? productOffer->id : -1), _purchaseSession(purchaseSession),
      _startTime(CoreUtils::getTimer2())
{
}

bool RewardedVideoShowing::isEmulated() const
{
    return Platform::current->isEmulatorOrWindows()
        || (_purchaseSession && _purchaseSession->emulatorRequested && ApplicationPm::isDevModeOrTestPlayer());
}

// The video goes on, and what it earns is claimed, whatever fails in these two.
void RewardedVideoShowing::pauseSounds()
{
    turn([] {
        LobbySoundPlayer::instance()->setFactor(0);
        GameSoundMixer::instance()->requestPause(GameSoundMixerSource::VideoAd);
    });
}

void RewardedVideoShowing::resumeSounds()
{
    turn([] {
        LobbySoundPlayer::instance()->setFactor(1);
        GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::VideoAd);
    });
}

bool RewardedVideoShowing::claimIfRewarded()
{
    if (!std::exchange(rewardOnClose, false) || std::exchange(_isClaimed, true))
        return false;
    turn([&] {
        if (auto pacing = RewardedVideoAppearancePm::instance)
            pacing->onShowVideo(
                RewardedVideoPlacement::fromDynamicAssetType(_purchaseSession ? _purchaseSession->assetType : Text()));
    });
    make<ClaimAdRewardTask>(productOfferId, _purchaseSession, _startTime)->execute();
    return true;
}

// ---- ClaimAdRewardTask ----

ClaimAdRewardTask::ClaimAdRewardTask(double productOfferId, Ref<PurchaseSession> purchaseSession, int startTime)
    : _productOfferId(productOfferId), _purchaseSession(purchaseSession), _startTime(startTime)
{
}

void ClaimAdRewardTask::executeImpl(Ref<ExecutionContext>)
{
    GameSignals::instance->paymentProcessing->dispatchInTurns(PaymentType::VideoAd);
    claim();
}

void ClaimAdRewardTask::claim()
{
    auto request = make<ClaimAdRewardRequest>(_productOfferId, ++_tries == kClaimTries);
    make<OrvixRPC>("adRewardFacade", "claimAdReward", request)
        ->withRetries(RetryType::Prompt)
        ->addCallback({this, &ClaimAdRewardTask::onResponse})
        ->onError({this, &ClaimAdRewardTask::onError})
        ->onCancel({this, &ClaimAdRewardTask::onCanceled})
        ->call();
}

void ClaimAdRewardTask::onResponse(Ref<ClaimAdRewardResponse> response)
{
    if (!response->success) {
        if (_tries < kClaimTries)
            TimeoutHelper::invokeLater({this, &ClaimAdRewardTask::claim}, kBetweenClaims);
        else
            fail("the server knows of no video");
        return;
    }
    if (response->xpPromotion)
        XpPromotionPm::instance->setXpPromotion(response->xpPromotion);
    GameSignals::instance->paymentSuccess->dispatchInTurns(
        PaymentSuccessMessage::of(_productOfferId, response, _startTime));
    if (_purchaseSession)
        _purchaseSession->logPlayerPurchased(response->paymentId);
    dispatchComplete();
}

bool ClaimAdRewardTask::onError(Ref<OrvixRPCError> error)
{
    fail(error->errorMessage);
    return true;
}

void ClaimAdRewardTask::onCanceled()
{
    GameSignals::instance->paymentCanceled->dispatchInTurns();
    dispatchComplete();
}

void ClaimAdRewardTask::fail(Text reason)
{
    Log(record).error("The reward for offer {0} is not granted: {1}", _productOfferId, reason);
    PaymentsService::fail(nullptr, reason);
    dispatchComplete();
}

VideoAdNotAvailablePopup::VideoAdNotAvailablePopup()
    : CustomizedPopup(BrandHelper::replaceVelocityStringsInUrl(
                          "gpu/${brand_or_core}/application/video-not-available-popup.starpak"),
          "com.orvanta.VideoAdNotAvailablePopup")
{
    closeButton()->closeButton("okButton");
}
