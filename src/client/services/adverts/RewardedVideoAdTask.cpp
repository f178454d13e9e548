/*
 * Takes one rewarded video from loading to the claim of its reward. A request stores a showing and
 * opens a waiting popup, and the video then plays at once if it is loaded, or later from
 * onLoaded(). For a real video, closing, failure and a cancelled wait all end in onClosed(), which
 * tears the task down before it claims the reward.
 */
#include "services/adverts/RewardedVideoAdTask.h"

#include "ApplicationRestartHelper.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/shop/ProductOffer.h"
#include "gameBase/popups/WaitingPopup.h"
#include "platform/extensions/Adverts.h"
#include "services/adverts/ClaimAdRewardTask.h"
#include "services/adverts/RewardedVideoShowing.h"

// How long the player has to wait before the popup can be closed.
constexpr int kPlayersPatienceMs = 8000;

Ref<Advert> RewardedVideoAdTask::createAdvert()
{
    return SingleAdverts::the().createVideo(HostVarsManager::getAdmobRewardedVideoAdunitId());
}

void RewardedVideoAdTask::showOnProcessPurchase(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession)
{
    _showing = make<RewardedVideoShowing>(productOffer, purchaseSession);
    // The popup also prevents the player from requesting a second video.
    _waiting = make<WaitingPopup>(kPlayersPatienceMs);
    _waiting->cancelSignal()->addOnce(this, &RewardedVideoAdTask::onWaitingCanceled);
    ApplicationRestartHelper::onNextRestart({this, &RewardedVideoAdTask::onRestart});
    _waiting->show();

    // A simulated video counts as watched at once and closes after 500 ms, without touching an
    // advert.
    if (_showing->isEmulated()) {
        RewardedVideoShowing::pauseSounds();
        onRewarded();
        TimeoutHelper::invokeLater({this, &RewardedVideoAdTask::onClosed}, RewardedVideoShowing::kEmulatedVideoMs);
    } else if (loaded()) {
        play();
    } else {
        load();
    }
}

void RewardedVideoAdTask::onLoaded()
{
    AdvertTask::onLoaded();
    // A video that was loaded in advance has no showing yet, so it just stays ready until it is
    // requested.
    if (_showing && !_showing->isEmulated())
        play();
}

void RewardedVideoAdTask::play()
{
    _isShowing = true;
    _advert->opened->addOnce(this, [] { RewardedVideoShowing::pauseSounds(); });
    _advert->rewarded->addOnce(this, &RewardedVideoAdTask::onRewarded);
    _advert->closed->addOnce(this, &RewardedVideoAdTask::onClosed);
    showAdvert();
}

void RewardedVideoAdTask::onRewarded() { _showing->rewardOnClose = true; }

void RewardedVideoAdTask::onClosed()
{
    // destroy() clears _showing, so this local reference keeps the object for the claim.
    auto showing = _showing;
    destroy();
    showing->claimIfRewarded();
}

void RewardedVideoAdTask::onFailed(Text reason)
{
    AdvertTask::onFailed(reason);
    if (!_showing || _showing->isEmulated())
        return;
    // Read before onClosed(), because the claim resets the flag. A player who has earned the
    // reward is not told that no video was available.
    bool isEarned = _showing->rewardOnClose;
    onClosed();
    if (!isEarned)
        make<VideoAdNotAvailablePopup>()->show();
}

// Some networks forget to report that a video was closed. The player still gets the reward then.
void RewardedVideoAdTask::onWaitingCanceled()
{
    // Cleared first, so that destroy() does not close a popup that is already being cancelled.
    _waiting = nullptr;
    onClosed();
}

// After a restart, nobody needs a video that is still loading.
void RewardedVideoAdTask::onRestart()
{
    // A video that is already playing stays, so that its closing can still lead to the claim.
    if (!_isShowing)
        destroy();
}

void RewardedVideoAdTask::destroy()
{
    AdvertTask::destroy();
    // The exchange makes sure that a second call does not resume the sounds again.
    if (std::exchange(_showing, nullptr))
        RewardedVideoShowing::resumeSounds();
    if (auto waiting = std::exchange(_waiting, nullptr))
        waiting->close();
}
