/*
 * Writes lines about memory use to the log through one shared object. The first call of
 * getInstance() creates it and starts the timer for the samples. Samples only go to the log, while
 * addEvent() also keeps its line for getReport().
 */
#include "common/utils/MemoryHistoryTracker.h"

#include "common/utils/TimeSpan.h"
#include "gpu/GpuMemoryEstimationManager.h"
#include "platform/clock/Clock.h"
#include "platform/clock/Timers.h"
#include "platform/data/DateFields.h"
#include "platform/log/Log.h"

static constinit Log logger(MemoryHistoryTracker::record);

Ref<MemoryHistoryTracker> MemoryHistoryTracker::getInstance()
{
    if (!_instance) {
        _instance = make<MemoryHistoryTracker>();
        _instance->scheduleSample();
    }
    return _instance;
}

Text MemoryHistoryTracker::getMemoryEventLine(Text event)
{
    return "Date: " + defaultDateText(Clock::the().now()) + "    "
        + GpuMemoryEstimationManager::getMemoryStatusMessage() + "    Event: " + event;
}

void MemoryHistoryTracker::addEvent(Text event)
{
    Text line = getMemoryEventLine(event);
    logger.info("{0}", line);
    _history->push(line);
}

Text MemoryHistoryTracker::getReport()
{
    Text report = "\nMemory Report:\n";
    int number = 0;
    for (const Text& line : _history)
        report += "    #" + TimeSpan::stringifyTimeUnit(++number) + ".   " + line + "\n";
    return report;
}

void MemoryHistoryTracker::printReport()
{
    logger.info("Memory Report:{0}\n", getReport());
    // Starts the five minutes again, so the next sample doesn't follow right after a report.
    scheduleSample();
}

// Each sample schedules the next one. Clearing the previous timer first keeps a single chain going
// when printReport() calls this during the wait.
void MemoryHistoryTracker::scheduleSample()
{
    // Use a timer of the platform, because it goes on after a restart of the application.
    Timers::the().clear(_sampleTimer);
    auto sample = [this] {
        logger.info("{0}", getMemoryEventLine("Memory Sample"));
        scheduleSample();
    };
    _sampleTimer = Timers::the().setTimeout({this, sample}, FIVE_MINUTES);
}
