/*
 * Keeps the time of the last gift for each friend in a map that is loaded from the app cookie at
 * first use. Marking and forgetting gifts change this map and then save it, while the check only
 * reads it. The check and the saving share one test against the grace period, which must be set
 * before a gift is possible.
 */
#include "pm/GiftSendDates.h"

#include "GameClock.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/HostVarsManager.h"
#include "platform/log/Log.h"

static constinit Log logger(GiftSendDates::record);

// The stored text has two lines for each entry: the id and the time.
static constexpr const char* kStoreKey = "gift_send_dates";

// A NaN period makes this false, so until it is set no gift is possible and saving drops no entry.
static bool hasPassed(double period, double since) { return GameClock::availableNow() - since > period; }

Ref<Map<Text, double>> GiftSendDates::dates()
{
    if (_dates)
        return _dates;
    // Set before the early returns, so the cookie is read at most once.
    _dates = make<Map<Text, double>>();
    if (HostVarsManager::getBoolean("inbox_gift_test"))
        return _dates;
    Value stored = HostCookieManager::getAppCookie()->read(kStoreKey);
    if (!stored.isText()) {
        if (!stored.isNull())
            logger.error("Could not parse 'gift_send_dates' {0}", stored);
        return _dates;
    }
    auto lines = stored.toText().split("\n");
    // The bound skips a last id that has no time after it.
    for (size_t i = 0; i + 1 < lines.size(); i += 2)
        if (double time = leadingNumber(lines[i + 1].view()); !std::isnan(time))
            _dates->set(lines[i], time);
    return _dates;
}

void GiftSendDates::write()
{
    std::string lines;
    // Entries whose wait is over are left out of the text but stay in the map. With a period of
    // 60000, an entry from 100000 is dropped at 170000.
    for (auto [id, time] : dates())
        if (!hasPassed(giftsGracePeriodMillis, time))
            lines += (lines.empty() ? "" : "\n") + id.str() + "\n" + numberToText(time);
    HostCookieManager::getAppCookie()->write(kStoreKey, Text(lines));
}

bool GiftSendDates::isGiftSendingPossible(Text userId)
{
    return !userId.isNull() && hasPassed(giftsGracePeriodMillis, dates()->get(userId));
}

void GiftSendDates::markGiftSentNow(Text userId) { markGiftsSentNow(make<List<Text>>(std::vector{userId})); }

void GiftSendDates::markGiftsSentNow(Ref<List<Text>> userIds)
{
    for (Text id : userIds)
        if (!id.isNull())
            dates()->set(id, std::floor(GameClock::availableNow()));
    write();
}

void GiftSendDates::forgetGifts(Ref<List<Text>> userIds)
{
    for (Text id : userIds)
        dates()->remove(id);
    write();
}
