/*
 * Takes one advert through loading, showing and disposal. load connects the advert's signals to
 * onLoaded and onFailed, which set the load time and the end flag that canShowVideo reads.
 * Subclasses create the advert and decide when to call showAdvert.
 */
#include "services/adverts/AdvertTask.h"

#include "com/kelvark/CoreUtils.h"
#include "platform/extensions/Adverts.h"
#include "platform/log/Log.h"

static constinit Log logger(AdvertTask::record);

constexpr int kWaitAfterFailureMs = 30'000, kAdvertLifetimeMs = 3'600'000;

void AdvertTask::load()
{
    if (_advert || _isOver)
        return;
    try {
        _advert = createAdvert();
        _advert->loaded->addOnce(this, &AdvertTask::onLoaded);
        _advert->failed->addOnce(this, &AdvertTask::onFailed);
        _advert->load();
    } catch (const Error& error) {
        onFailed(error.message());
    }
}

void AdvertTask::showAdvert()
{
    try {
        _advert->show();
    } catch (const Error& error) {
        onFailed(error.message());
    }
}

bool AdvertTask::canShowVideo() const
{
    // An advert loaded at 1,000 ms is too old from 3,601,001 ms on, unless it is being shown.
    bool isOld = loaded() && CoreUtils::getTimer2() - _loadedAt > kAdvertLifetimeMs;
    return !_isOver && (_isShowing || !isOld);
}

void AdvertTask::onLoaded() { _loadedAt = CoreUtils::getTimer2(); }

void AdvertTask::onFailed(Text reason)
{
    logger.info("Advert {0} has failed: {1}", id, reason);
    _isOver = true;
    waitTimeBeforeNextPreload = kWaitAfterFailureMs;
}

void AdvertTask::destroy()
{
    _isOver = true;
    endCallbacks(this);
    // _advert is cleared before the disposal, so a second call finds nothing to dispose.
    if (auto advert = std::exchange(_advert, nullptr))
        advert->dispose();
}
