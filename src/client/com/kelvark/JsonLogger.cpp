/*
 * Turns an id and its key-value pairs into one log line and keeps the latest lines in memory. The
 * static functions build a temporary logger, fill it and pass the rest to recorded(), which
 * returns the line to the caller.
 */
#include "com/kelvark/JsonLogger.h"

#include "GameClock.h"
#include "common/ApplicationRestartSignal.h"
#include "rpc/serialization/JSONObject.h"

static constexpr int kRecordsKept = 200;

Text JsonLogger::format(Text id, Rest pairs) { return make<JsonLogger>(id)->recorded(pairs); }

Text JsonLogger::formatEvent(Text id, int duration, int size, Rest pairs)
{
    auto logger = make<JsonLogger>(id)->log("event", true);
    // A negative duration or size means that there is none, and its key is left out. Zero is
    // written.
    if (duration >= 0)
        logger->log("duration", duration);
    if (size >= 0)
        logger->log("size", size);
    return logger->recorded(pairs);
}

Ref<JsonLogger> JsonLogger::log(Text key, Value value)
{
    _pairs->set(key, value);
    return this;
}

Text JsonLogger::toString() const
{
    // Add the pairs in reverse, since a JSON object writes its newest key first.
    auto json = make<JSONObject>();
    auto keys = _pairs->keys();
    for (int i = keys->size() - 1; i >= 0; --i)
        json->putAny(keys[i], _pairs->get(keys[i]));
    return ":### " + _id + " ###: " + json->asString();
}

Text JsonLogger::recorded(const Rest& pairs)
{
    // Keys and values alternate: "a", 1, "b", 2 gives two pairs.
    for (int i = 0; i < pairs->size(); i += 2)
        log(pairs[i].toText(), pairs->valueAt(i + 1));
    if (!Records) {
        Records = make<List<Ref<JsonLoggerRecord>>>();
        // Each new list needs its own subscription, because addOnce() serves a single restart.
        ApplicationRestartSignal::signal()->addOnce([] { Records = nullptr; });
    }
    Text line = toString();
    // Make room first, so that the list never exceeds the limit: the 201st line pushes out the
    // oldest.
    if (Records->size() >= kRecordsKept)
        Records->shift();
    Records->push(make<JsonLoggerRecord>(line, GameClock::availableNow()));
    return line;
}
