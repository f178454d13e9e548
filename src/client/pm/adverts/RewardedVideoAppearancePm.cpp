/*
 * Calculates when a video may next be shown, from the rules of the first login and the list of
 * earlier showings. Showing a video adds to this list, saves it in the application's cookie and
 * informs the listeners. init() reads the list back.
 */
#include "pm/adverts/RewardedVideoAppearancePm.h"

#include "GameClock.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/log/Log.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

static constinit Log logger(RewardedVideoAppearancePm::record);

static constexpr const char* kStoreKey = "RewardedVideoAppearances";
static constexpr double kMinuteMs = 60'000, kDayMs = 86'400'000;

void RewardedVideoAppearancePm::init()
{
    instance = this;
    readAppearances();
}

void RewardedVideoAppearancePm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (message->firstLogin())
        _definitions = message->response()->rewardedVideoDefinitions;
}

bool RewardedVideoAppearancePm::isVideosAvailableNow(Ref<RewardedVideoPlacement> placement) const
{
    // The order matters, because the result of the first function can be the current time.
    double next = getVideosNextAvailabilityTime(placement);
    return next <= GameClock::availableNow();
}

double RewardedVideoAppearancePm::getVideosNextAvailabilityTime(Ref<RewardedVideoPlacement> placement) const
{
    double now = GameClock::availableNow();
    // The placement's own rule and the common rule must both allow the video, so the later time
    // counts.
    return std::max(nextTimeOf(placement, now), nextTimeOf(RewardedVideoPlacement::AllPlacements, now));
}

// Returns the earliest time that the rule for exactly this placement allows. The result can lie in
// the past if the limits have run out.
double RewardedVideoAppearancePm::nextTimeOf(Ref<RewardedVideoPlacement> placement, double now) const
{
    auto rule = firstIn(_definitions, [&](auto& definition) { return definition.placement == placement; });
    if (!rule)
        return now;
    // The common rule counts the showings at all placements together.
    auto shown = allIn(_appearances, [&](auto& appearance) {
        return placement == RewardedVideoPlacement::AllPlacements || appearance.placement == placement;
    });
    // The list begins with the oldest showing, so this counts from its end. With 3 showings
    // allowed in 60 minutes and showings at minutes 0, 10, 30 and 50, index 4 - 3 = 1 gives minute
    // 10, and the next video is possible at minute 70.
    auto after = [&](int showingsBack, double minutes) {
        bool limits = showingsBack > 0 && shown->size() >= showingsBack;
        return limits ? shown[shown->size() - showingsBack]->time + minutes * kMinuteMs : now;
    };
    // The first limit is the pause after the latest showing, and the second is the number of
    // showings in a period. A value of 0 or less turns its limit off.
    return std::max(after(rule->maxDisplayFrequencyInMins > 0 ? 1 : 0, rule->maxDisplayFrequencyInMins),
        after(rule->maxImpressionsPerTimePeriod, rule->timePeriodInMins));
}

void RewardedVideoAppearancePm::onShowVideo(Ref<RewardedVideoPlacement> placement)
{
    double now = GameClock::availableNow();
    _appearances->push(make<RewardedVideoAppearance>(now, placement));
    // Keeps the saved list from growing with each video.
    std::erase_if(_appearances->items(), [&](auto& appearance) { return appearance->time < now - kDayMs; });
    writeAppearances();
    availabilityChanged->dispatch();
}

void RewardedVideoAppearancePm::readAppearances()
{
    Value stored = HostCookieManager::getAppCookie()->read(kStoreKey);
    if (stored.isNull())
        return;
    // If an entry can't be read, the entries before it stay in the list.
    try {
        auto items = JSONObject::fromString(stored.toText())->getArray("appearances");
        for (int i = 0; i < items->getLength(); ++i)
            _appearances->push(RewardedVideoAppearance::fromJSONObject(items->itemAt(i).to<Ref<JSONObject>>()));
    } catch (const std::exception& error) {
        logger.error("Failed to Read appearances from cookie. error={0}", Error::from(error).message());
    }
}

void RewardedVideoAppearancePm::writeAppearances() const
{
    auto items = make<Array>();
    for (auto appearance : _appearances)
        items->push(appearance->toJSONObject());
    auto json = make<JSONObject>();
    json->putArray("appearances", make<DefaultJSONArray>(items));
    HostCookieManager::getAppCookie()->write(kStoreKey, json->asString());
}
