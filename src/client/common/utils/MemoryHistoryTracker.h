#pragma once

#include "runtime/Runtime.h"

// Records how much memory is in use at important moments, and logs it every five minutes.
class MemoryHistoryTracker : public Object {
    CLASS()
public:
    static constexpr int FIVE_MINUTES = 300'000;

    static Ref<MemoryHistoryTracker> getInstance();

    Text getMemoryEventLine(Text event);
    void addEvent(Text event);
    Text getReport();
    // Writes all recorded events to the log.
    void printReport();

private:
    void scheduleSample();

    static inline Ref<MemoryHistoryTracker> _instance;
    // One line for each event that was recorded since the process was started, with the memory in use.
    Ref<List<Text>> _history = make<List<Text>>();
    unsigned _sampleTimer = 0;
};
