/*
 * Picks the happy hour at the first login and follows it until its time is over. The login handler
 * takes the asset from the dynamic assets, compares it with the record in the app cookie and
 * either continues that period, begins a new one or leaves the player without one. A timer then
 * checks the remaining time, reports the end once and releases the packages a little later. A
 * record is set only together with an asset, but an asset can be there without a record when its
 * period is over.
 */
#include "pm/HappyHourPm.h"

#include "GameClock.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/GameTimer.h"
#include "ui/application/ApplicationPm.h"

static constinit Log logger(HappyHourPm::record);

static constexpr const char* kStoreKey = "HappyHour.Data";
constexpr double kMinuteMs = 60'000, kUntilReleaseMs = 10'000;

static double now() { return GameClock::instance->nowTime(); }

// ---- The record ----

HappyHourUserData::HappyHourUserData(double id, double startTime)
    : id(id), startTime(startTime == -1 ? now() : startTime)
{
}

bool HappyHourUserData::isActiveNow(double durationInSecs) const
{
    bool isActive = getExpirationTime(durationInSecs) > now();
    logger.debug("Tested if Happy Hour cookie is active (now={0}) -> {1}", now(), isActive);
    return isActive;
}

Ref<Record> HappyHourUserData::toDynamicObject() const
{
    return make<Record>(std::initializer_list<Record::Entry>{{"id", id}, {"startTime", startTime}});
}

Ref<HappyHourUserData> HappyHourUserData::fromDynamicObject(Ref<Object> object)
{
    if (!object)
        return nullptr;
    return make<HappyHourUserData>(
        object->getReflectedProperty("id").toNumber(), object->getReflectedProperty("startTime").toNumber());
}

Text HappyHourUserData::toString() const
{
    return Text("HappyHourUserData{_id=") + id + ",_startTime=" + startTime + "}";
}

// ---- The model ----

void HappyHourPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    // Later logins must not replace the asset, because the timer check and the delayed release
    // still use it.
    if (!message->firstLogin())
        return;
    // This must come before chooseRecord(), which reads the cookie.
    if (HostVarsManager::getString("resetHappyHour", "false") == "true")
        HostCookieManager::getAppCookie()->write(kStoreKey, nullptr);
    _record = chooseRecord();
    if (!_record)
        return;
    logger.debug("HappyHour to be used {0}", _asset->id);
    _asset->expirationDate = _record->getExpirationTime(_asset->durationInSeconds);
    GameTimer::instance()->application()->add(this, &HappyHourPm::checkForEnd);
    checkForEnd();
}

// Sets the asset as a side effect and returns the record to use, or null if no period is running
// or may begin. The asset stays set in the second case, so isActive() is still true then.
Ref<HappyHourUserData> HappyHourPm::chooseRecord()
{
    _asset = as<HappyHourDynamicAsset>(DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::HappyHour));
    if (_asset && !_asset->url) {
        logger.error("Ignoring the happy hour {0}, because it has no package", _asset->id);
        _asset = nullptr;
    }
    if (!_asset) {
        logger.debug("No happy hour found in this login");
        return nullptr;
    }
    auto stored =
        HappyHourUserData::fromDynamicObject(HostCookieManager::getAppCookie()->read(kStoreKey).as<MapBase>());
    // Dropping the stored record here makes the code below treat the player as new, so a full
    // period begins.
    if (_asset->resetHappyHourDataOnEveryLogin) {
        logger.debug("Resetting this happy hour object on every login");
        stored = nullptr;
    }
    if (!stored)
        return beginPeriod("Player's first ever happy hour: ");
    logger.debug("Last happy hour from cookie {0}", stored);
    if (stored->id != _asset->id)
        return beginPeriod("Written new happy for player: ");
    if (stored->isActiveNow(_asset->durationInSeconds)) {
        logger.debug("Happy hour is active and will be used");
        return stored;
    }
    // A renewal of -1 begins a new period as soon as the old one is over, and 0 never does. Other
    // values are the pause in minutes: a start at 0 with 3600 seconds expires at 3600000, and a
    // renewal of 30 allows the next period from 5400000 on.
    int renewal = _asset->renewalInMinutes;
    double renewalTime = stored->getExpirationTime(_asset->durationInSeconds) + renewal * kMinuteMs;
    if (renewal == -1 || (renewal != 0 && now() >= renewalTime))
        return beginPeriod("Renewing Happy Hour: ");
    logger.debug("Happy hour not active: {0}", stored);
    return nullptr;
}

// Saves the new record at once, so a restart finds the same start time. It replaces the previous
// record, so the device remembers only one happy hour.
Ref<HappyHourUserData> HappyHourPm::beginPeriod(const char* reason)
{
    auto begun = make<HappyHourUserData>(_asset->id);
    HostCookieManager::getAppCookie()->write(kStoreKey, begun->toDynamicObject());
    logger.debug("{0}{1}", reason, begun->toString());
    return begun;
}

double HappyHourPm::getTimeLeftForHappyHourInMs() const
{
    return _record ? _record->getExpirationTime(_asset->durationInSeconds) - now() : -1;
}

bool HappyHourPm::shouldShowHappyHourOnScreen() const
{
    if (!_asset)
        return false;
    // Without a record this is -1, so an asset whose period is over isn't shown. With 8000 ms
    // left, only developers and test players still see the offer.
    double timeLeft = getTimeLeftForHappyHourInMs();
    bool shows = timeLeft > (ApplicationPm::isDevModeOrTestPlayer() ? 5000 : 10'000);
    logger.debug("Will show popup (time left {0}) -> {1}", timeLeft, shows);
    return shows;
}

void HappyHourPm::checkForEnd()
{
    if (getTimeLeftForHappyHourInMs() > 0)
        return;
    logger.debug("HappyHour time elapsed, will notify listeners");
    // The check leaves the timer before the signal is dispatched, so the end is reported only
    // once.
    GameTimer::instance()->application()->remove(this, &HappyHourPm::checkForEnd);
    // The packages stay loaded for another 10 seconds, so listeners to the signal below can still
    // close what uses them.
    TimeoutHelper::invokeLater({this, &HappyHourPm::disposePaks}, kUntilReleaseMs);
    _ended->dispatch();
}

void HappyHourPm::disposePaks()
{
    for (Text name : _asset->pakNames()) {
        logger.debug("Disposing HappyHour PAK : {0}", name);
        RaraPakLibrary::disposeLibraryMedia(name);
    }
}
