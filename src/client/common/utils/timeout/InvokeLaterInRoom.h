#pragma once

#include "common/utils/timeout/info/TimeoutInfo.h"

class DisplayObject;

// Calls the function after so many milliseconds, counted in rendered frames; after 0 at once. The end of the
// room cancels it, or its holder:
//
//     _timeout = invokeLaterInRoom({this, &Reel::stop}, 300);
//     _timeout = clearTimeoutInRoom(_timeout);
Ref<TimeoutInfo> invokeLaterInRoom(AnyFunction function, int delayMS, Rest arguments = {});
std::nullptr_t clearTimeoutInRoom(Ref<TimeoutInfo> timeout);

// Calls the function after that time, if the object is on the stage then. It gives an id for
// TimeoutHelper::clearTimeoutById(), or 0 when it did not have to wait.
unsigned setTimeoutIfOnStage(Ref<DisplayObject> displayObject, AnyFunction function, int delayMS, Rest arguments = {});

// The same with at most three arguments, for scripts.
class InvokeLaterInRoom2 : public Object {
    CLASS()
public:
    static Ref<TimeoutInfo> invokeLaterInRoom2(AnyFunction function, int delayMS, Rest arguments = {});
};
