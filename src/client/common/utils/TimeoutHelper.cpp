/*
 * Runs callbacks once after a delay. Each waiting helper stands in one map under its timer id,
 * from start() until it is due, is cleared by id or loses the owner of its callback. An
 * application restart clears them all.
 */
#include "common/utils/TimeoutHelper.h"

#include "common/ApplicationRestartSignal.h"
#include "common/utils/FunctionCaller.h"
#include "platform/clock/Timers.h"

Ref<HashMap> TimeoutHelper::TimeoutHelpers()
{
    // Never deleted, so the map can still be used while other static objects are destroyed at
    // exit.
    static Ref<HashMap>& waiting = *new Ref<HashMap>;
    if (!waiting) {
        waiting = make<HashMap>();
        ApplicationRestartSignal::signal()->add(&TimeoutHelper::clearAll);
    }
    return waiting;
}

void TimeoutHelper::clearAll()
{
    for (Value id : TimeoutHelpers()->keys())
        clearTimeoutById(id.to<unsigned>());
}

unsigned TimeoutHelper::invokeLater(AnyFunction closure, double delayMs, Rest arguments)
{
    // Copied, so that later changes to the caller's list don't reach the callback.
    return make<TimeoutHelper>(closure, delayMs, arguments->copy())->start();
}

void TimeoutHelper::clearTimeoutById(unsigned timeoutId)
{
    clearTimeout2(timeoutId);
    TimeoutHelpers()->remove(timeoutId);
}

unsigned TimeoutHelper::invokeLaterInRoom2(AnyFunction closure, double delayMs, Rest arguments)
{
    if (arguments->size() > 2)
        throw Error("AAAAAAAAAAAAAAAAAAAAAAA");
    return invokeLater(closure, delayMs, arguments);
}

void TimeoutHelper::clearTimeout2(unsigned timeoutId) { Timers::the().clear(timeoutId); }

TimeoutHelper::TimeoutHelper(AnyFunction callback, double delayMs, Ref<Array> args)
    : _callback(std::move(callback)), _delayMs(delayMs), _args(std::move(args))
{
}

unsigned TimeoutHelper::start()
{
    _timeoutId = Timers::the().setTimeout({this, &TimeoutHelper::onDue}, _delayMs);
    // This reference keeps the helper alive while it waits, as callers get only the id.
    TimeoutHelpers()->put(_timeoutId, Ref(this));
    holdsCallbacks();
    return _timeoutId;
}

void TimeoutHelper::dropCallbacksOf(const EndingOwners& owners)
{
    if (owners.contains(_callback.callbackOwner()))
        clearTimeoutById(_timeoutId);
}

void TimeoutHelper::onDue()
{
    // Removed before the call, so that the entry is gone even if the callback throws.
    TimeoutHelpers()->remove(_timeoutId);
    FunctionCaller::callFunction(_callback, _args);
}
