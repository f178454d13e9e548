/*
 * Starts delayed calls in two ways: as a TimeoutInfo, which counts frames, or through
 * TimeoutHelper, with a check of the stage.
 */
#include "common/utils/timeout/InvokeLaterInRoom.h"

#include "common/utils/TimeoutHelper.h"
#include "platform/display/DisplayObject.h"

Ref<TimeoutInfo> invokeLaterInRoom(AnyFunction function, int delayMS, Rest arguments)
{
    // Without a name, the call leaves no debug messages in the log.
    auto timeout = make<TimeoutInfo>(nullptr, delayMS, function, arguments);
    timeout->goTimeout();
    return timeout;
}

std::nullptr_t clearTimeoutInRoom(Ref<TimeoutInfo> timeout)
{
    if (timeout)
        timeout->cancel();
    return nullptr;
}

unsigned setTimeoutIfOnStage(Ref<DisplayObject> displayObject, AnyFunction function, int delayMS, Rest arguments)
{
    auto callOnStage = [on = displayObject, function, arguments] {
        // Checked when the time has come, not at the start, because the object may leave the stage
        // while the call waits.
        if (on->stage())
            TimeoutInfo::callFunction(function, arguments);
    };
    AnyFunction call = {displayObject, callOnStage};
    if (delayMS != 0)
        return TimeoutHelper::invokeLater(call, delayMS);
    call();
    return 0;
}

Ref<TimeoutInfo> InvokeLaterInRoom2::invokeLaterInRoom2(AnyFunction function, int delayMS, Rest arguments)
{
    if (arguments->size() > 3)
        throw Error("AAAAAAAAAAAA");
    return invokeLaterInRoom(function, delayMS, arguments);
}
