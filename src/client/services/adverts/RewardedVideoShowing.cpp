/*
 * Keeps what a single video needs until its reward is claimed, and turns an earned reward into one
 * ClaimAdRewardTask. The caller sets rewardOnClose when the reward is earned and calls
 * claimIfRewarded() when the video is over. The sound functions are static and belong together:
 * each pause needs a later resume.
 */
#include "services/adverts/RewardedVideoShowing.h"

#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/sound/GameSoundMixer.h"
#include "data/adverts/RewardedVideo.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/shop/ProductOffer.h"
#include "pm/adverts/RewardedVideoAppearancePm.h"
#include "services/adverts/ClaimAdRewardTask.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

// The start time is taken when the video is requested, so the time for loading it is included.
RewardedVideoShowing::RewardedVideoShowing(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession)
    : productOfferId(productOffer ? productOffer->id : -1), _purchaseSession(purchaseSession),
      _startTime(CoreUtils::getTimer2())
{
}

bool RewardedVideoShowing::isEmulated() const
{
    // Outside emulators and Windows, the session's wish for a simulation counts only in dev mode
    // or for a test player.
    return Platform::current->isEmulatorOrWindows()
        || (_purchaseSession && _purchaseSession->emulatorRequested && ApplicationPm::isDevModeOrTestPlayer());
}

// Errors in these two functions must not stop the video or the claim of its reward.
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
    // The order matters: if nothing was earned, the condition ends before _isClaimed is set, so an
    // early call does not block a later claim. After a claim, further calls return false even if
    // rewardOnClose is set again.
    if (!std::exchange(rewardOnClose, false) || std::exchange(_isClaimed, true))
        return false;
    // Wrapped like the sound calls, so that an error in the pacing does not prevent the claim
    // below.
    turn([&] {
        if (auto pacing = RewardedVideoAppearancePm::instance)
            pacing->onShowVideo(
                RewardedVideoPlacement::fromDynamicAssetType(_purchaseSession ? _purchaseSession->assetType : Text()));
    });
    make<ClaimAdRewardTask>(productOfferId, _purchaseSession, _startTime)->execute();
    return true;
}

VideoAdNotAvailablePopup::VideoAdNotAvailablePopup()
    : CustomizedPopup(BrandHelper::replaceVelocityStringsInUrl(
                          "gpu/${brand_or_core}/application/video-not-available-popup.starpak"),
          "com.orvanta.VideoAdNotAvailablePopup")
{
    closeButton()->closeButton("okButton");
}
