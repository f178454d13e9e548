#pragma once

#include "runtime/Runtime.h"

// One of the structured lines of this run.
class JsonLoggerRecord : public Object {
    CLASS()
public:
    explicit JsonLoggerRecord(Text text = nullptr, double time = NaN) : text(std::move(text)), time(time) {}

    Text text;
    double time;
};

// Log lines that programs can read: ":### Room Login ###: " and what belongs to it as JSON.
//
//     log.info("{0}", JsonLogger::format("Room Login", {"room", name, "attempt", 2}));
class JsonLogger : public Object {
    CLASS()
public:
    static Text format(Text id, Rest pairs = {});
    // With "event" true before the pairs, and the duration and the size when there are any.
    static Text formatEvent(Text id, int duration = -1, int size = -1, Rest pairs = {});
    // The latest lines since the last restart; null before the first.
    static inline Ref<List<Ref<JsonLoggerRecord>>> Records;

    explicit JsonLogger(Text id) : _id(std::move(id)) {}
    Ref<JsonLogger> log(Text key, Value value);
    // The pairs in the order in which their keys came.
    Text toString() const override;

private:
    Text recorded(const Rest& pairs);

    Text _id;
    Ref<Record> _pairs = make<Record>();
};
