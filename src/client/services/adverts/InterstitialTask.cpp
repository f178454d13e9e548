/*
 * Shows a loaded interstitial and reports through completeSignal whether that worked. Closing,
 * failure and a refused show all go through end, which dispatches only while _isShowing is set, so
 * an advert that fails during preloading stays silent.
 */
#include "services/adverts/InterstitialTask.h"

#include "common/utils/HostVarsManager.h"
#include "platform/extensions/Adverts.h"

Ref<Advert> InterstitialTask::createAdvert()
{
    return SingleAdverts::the().createInterstitial(HostVarsManager::getAdmobInterstitialAdunitId());
}

void InterstitialTask::show()
{
    if (std::exchange(_isShowing, true))
        return;
    if (!loaded() || !canShowVideo())
        return end(false);
    _advert->closed->addOnce(this, &InterstitialTask::end, true);
    showAdvert();
}

void InterstitialTask::onFailed(Text reason)
{
    AdvertTask::onFailed(reason);
    end(false);
}

void InterstitialTask::end(bool wasShown)
{
    _isOver = true;
    if (std::exchange(_isShowing, false))
        completeSignal->dispatch(wasShown);
}
