#pragma once

#include "runtime/Runtime.h"

// A line written by JsonLogger, and the time at which it was written.
class JsonLoggerRecord : public Object {
    CLASS()
public:
    explicit JsonLoggerRecord(Text text = nullptr, double time = NaN) : text(std::move(text)), time(time) {}

    Text text;
    double time;
};

// Writes log lines that programs can read: an id such as ":### Room Login ###: ", then the data as JSON.
//
//     log.info("{0}", JsonLogger::format("Room Login", {"room", name, "attempt", 2}));
class JsonLogger : public Object {
    CLASS()
public:
    static Text format(Text id, Rest pairs = {});
    // Returns a line like format(), which also contains "event": true, the duration and the size. A negative duration
    // or size is left out.
    static Text formatEvent(Text id, int duration = -1, int size = -1, Rest pairs = {});
    // The latest lines since the last restart; null before the first.
    static inline Ref<List<Ref<JsonLoggerRecord>>> Records;

    explicit JsonLogger(Text id) : _id(std::move(id)) {}
    Ref<JsonLogger> log(Text key, Value value);
    // Returns the line: the id, then the pairs in the order in which their keys were added.
    Text toString() const override;

private:
    Text recorded(const Rest& pairs);

    Text _id;
    Ref<Record> _pairs = make<Record>();
};
