/*
 * Gathers analytics events into a batch that logEvent() opens with its first event, and flush()
 * sends that batch as one remote call when it holds 50 events or 5 seconds after it was opened.
 */
#include "pm/BulkRedshiftEventSender.h"

#include "ApplicationRestartHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "pm/Reports.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"

Ref<BulkRedshiftEventSender> BulkRedshiftEventSender::instance()
{
    if (!_instance) {
        _instance = make<BulkRedshiftEventSender>();
        ApplicationRestartHelper::onNextRestart([] { _instance = nullptr; });
    }
    return _instance;
}

void BulkRedshiftEventSender::logEvent(Ref<RedshiftEvent> event)
{
    constexpr int kMostAtOnce = 50, kLongestWaitMs = 5000;
    reportSafely(record, "Could not send message " + (event ? event->eventName : Text()) + " ", [&] {
        // The player is filled in while logging, because another one may be logged in when the
        // batch leaves.
        if (event->userId == -1)
            event->userId = UserPm::instance->user->id;
        if (!_waiting) {
            _waiting = make<RedshiftEventList>();
            _timer = TimeoutHelper::invokeLater({this, &BulkRedshiftEventSender::flush}, kLongestWaitMs);
        }
        _waiting->events->push(event);
        if (_waiting->events->size() >= kMostAtOnce)
            flush();
    });
}

void BulkRedshiftEventSender::flush()
{
    TimeoutHelper::clearTimeoutById(_timer);
    // The exchange empties _waiting before the call, so the next event opens a new batch with its
    // own timer. An empty sender sends nothing.
    if (auto events = std::exchange(_waiting, nullptr))
        make<OrvixRPC>("redshiftEventFacade", "logEvents", events)->ignoreErrors()->call();
}
