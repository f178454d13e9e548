/*
 * Fetches the server's time over HTTP and sets the GameClock from it. A query stores its loader
 * and start time; the answer handler takes the loader back, reads the number "time" and adds a
 * share of the measured duration. A slow answer still sets the clock, and then starts another
 * query if tries are left. Network errors and unusable answers end the series without another try.
 */
#include "InitGameClock.h"

#include "GameClock.h"
#include "common/utils/GUID.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/UrlUtils.h"
#include "platform/clock/Clock.h"
#include "platform/http/Http.h"
#include "platform/log/Log.h"
#include "rpc/serialization/JSONObject.h"

static constinit Log logger(InitGameClock::record);

constexpr int kSlowMs = 500;
constexpr int kMostQueries = 6;
// The estimated part of a query's duration that has passed after the server read its clock.
constexpr double kWayBack = 0.35;

void InitGameClock::queryServerTime()
{
    logger.debug("Querying server time, try {0}", ++_tryCount);
    try {
        Text address = joinUrls(HostVarsManager::getString("orvixRPC_address"), "get-server-time");
        Text url = UrlUtils::convertHttpToHttps(address);
        if (!UrlUtils::isTrusted(url))
            throw Error("outside of the labs, the server is only asked over https");
        // A new GUID makes each address unique, so that no cache on the way answers with an old
        // time.
        _loader = Http::the().get(url + "?buster=" + GUID::create());
        _loader->completed->add(this, &InitGameClock::onAnswer);
        _loader->failed->add(this, &InitGameClock::onError);
        _startTime = Clock::the().milliseconds();
    } catch (const std::exception& error) {
        logger.error("Could not query the server time: {0} {1}", error.what(), Error::from(error).stackText());
    }
}

void InitGameClock::onAnswer()
{
    auto answer = std::exchange(_loader, nullptr)->answer;
    double time = NaN;
    try {
        time = JSONObject::fromString(answer->text())->getNumberOrNaN("time");
    } catch (const std::exception& error) {
        logger.error("Could not parse response {0}", Error::from(error).stackText());
        return;
    }
    // Negated so that NaN, which fails every ordered comparison, is rejected together with zero
    // and negative numbers.
    if (!(time > 0)) {
        logger.error("The answer has no server time");
        return;
    }

    _callMs = Clock::the().milliseconds() - _startTime;
    logger.info("Call Duration={0}", _callMs);
    // With a time of 1000000 and a call of 400 ms, the clock is set to 1000140.
    GameClock::init(time + _callMs * kWayBack);
    if (_callMs <= kSlowMs)
        return;
    logger.info("Get Server Time call duration is bigger than : {0}", kSlowMs);
    // _tryCount already includes the query just answered, so the sixth slow answer ends the
    // series.
    if (_tryCount < kMostQueries)
        queryServerTime();
    else
        logger.info("Not calling again. giving up");
}

void InitGameClock::onError(Text text)
{
    _loader = nullptr;
    logger.error("Network Error while querying Server time {0}", text);
}
