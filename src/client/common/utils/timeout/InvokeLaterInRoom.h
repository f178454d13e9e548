#pragma once

#include "common/utils/timeout/info/TimeoutInfo.h"

class DisplayObject;

// Calls the function after `delayMS` milliseconds, or at once if they are 0. The time only passes while the program
// renders frames. The call is cancelled when the room is destroyed, or by clearTimeoutInRoom():
//
//     _timeout = invokeLaterInRoom({this, &Reel::stop}, 300);
//     _timeout = clearTimeoutInRoom(_timeout);
Ref<TimeoutInfo> invokeLaterInRoom(AnyFunction function, int delayMS, Rest arguments = {});
std::nullptr_t clearTimeoutInRoom(Ref<TimeoutInfo> timeout);

// Calls the function after this time, if the object is on the stage then. Returns an id for
// TimeoutHelper::clearTimeoutById(), or 0 if the delay is 0.
unsigned setTimeoutIfOnStage(Ref<DisplayObject> displayObject, AnyFunction function, int delayMS, Rest arguments = {});

// Gives scripts access to invokeLaterInRoom(), with at most three arguments.
class InvokeLaterInRoom2 : public Object {
    CLASS()
public:
    static Ref<TimeoutInfo> invokeLaterInRoom2(AnyFunction function, int delayMS, Rest arguments = {});
};
