/*
 * Keeps each waiting call in a shared list and lets a FrameDelayTask count its frames. A call ends
 * through onDue() or cancel(), and both use leave() to undo what goTimeout() registered. A
 * restart, the end of the callback's owner and clearTimeouts() all lead to cancel().
 */
#include "common/utils/timeout/info/TimeoutInfo.h"

#include "common/ApplicationRestartSignal.h"
#include "common/tasks/FrameDelayTask.h"
#include "common/utils/FunctionCaller.h"
#include "platform/log/Log.h"

static constinit Log logger(TimeoutInfo::record);

TimeoutInfo::TimeoutInfo(Text name, int delayMS, AnyFunction function, Ref<Array> params)
    : _name(std::move(name)), _delayMS(delayMS), _function(std::move(function)), _params(std::move(params))
{
}

Ref<List<Ref<TimeoutInfo>>> TimeoutInfo::timeouts()
{
    // Never deleted, so the list still exists while the program shuts down.
    static auto& waiting = *new Ref(make<List<Ref<TimeoutInfo>>>());
    return waiting;
}

void TimeoutInfo::log(const char* what) const
{
    if (_name && logger.isDebugEnabled())
        logger.debug("TimeoutInfo '{0}' is {1}", _name, what);
}

void TimeoutInfo::goTimeout()
{
    log("adding itself to the timeouts list");
    timeouts()->push(this);
    holdsCallbacks();
    ApplicationRestartSignal::signal()->addOnce(this, &TimeoutInfo::cancel);
    _frameDelay = make<FrameDelayTask>(_delayMS);
    _frameDelay->getCompleteSignal()->addOnce(this, &TimeoutInfo::onDue);
    // Must come last: without a delay the call may become due in here, and leave() has to find
    // everything registered.
    _frameDelay->execute();
}

void TimeoutInfo::onDue()
{
    log("calling the callback function");
    // Leaves first, so that a cancel() from within the callback finds nothing to do, and an
    // exception doesn't keep the call in the list.
    leave();
    try {
        callFunction(_function, _params);
    } catch (const std::exception& exception) {
        logger.error("TimeoutInfo exception. name={0}, StackTrace::\n{1}", _name, Error::from(exception).stackText());
        throw;
    }
}

void TimeoutInfo::leave()
{
    log("removed from timeouts");
    _frameDelay = nullptr;
    ApplicationRestartSignal::signal()->remove(this, &TimeoutInfo::cancel);
    timeouts()->remove(this);
}

void TimeoutInfo::cancel()
{
    // Not started, already called or already cancelled, so cancelling again does no harm.
    if (!_frameDelay)
        return;
    log("cancelling");
    // Has to come before leave(), which clears the field.
    _frameDelay->destroy();
    leave();
}

void TimeoutInfo::dropCallbacksOf(const EndingOwners& owners)
{
    if (owners.contains(_function.callbackOwner()))
        cancel();
}

void TimeoutInfo::clearTimeouts()
{
    // Goes through a copy, because cancel() removes the call from the list itself.
    auto waiting = timeouts()->copy();
    logger.info("Clearing {0} Timeouts ({1})", waiting->size(), timeouts()->size());
    for (auto timeout : waiting) {
        logger.info("Clearing timeout '{0}'", timeout->_name);
        timeout->cancel();
    }
    logger.info("Timeouts Length: {0}", timeouts()->size());
    timeouts()->clear();
}

void TimeoutInfo::callFunction(AnyFunction function, Ref<Array> params)
{
    FunctionCaller::callFunction(function, params);
}
