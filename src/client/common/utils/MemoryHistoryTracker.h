#pragma once

#include "runtime/Runtime.h"

// Writes down how much memory is in use at important moments, and into the log every five minutes.
class MemoryHistoryTracker : public Object {
    CLASS()
public:
    static constexpr int FIVE_MINUTES = 300'000;

    static Ref<MemoryHistoryTracker> getInstance();

    Text getMemoryEventLine(Text event);
    void addEvent(Text event);
    Text getReport();
    // Into the log; the next sample comes five minutes later.
    void printReport();

private:
    void scheduleSample();

    static inline Ref<MemoryHistoryTracker> _instance;
    // For the whole process.
    Ref<List<Text>> _history = make<List<Text>>();
    unsigned _sampleTimer = 0;
};
