#pragma once

#include "common/gui/Destroyable.h"

class FrameDelayTask;

// A call that waits for a number of rendered frames, so that it follows the animation. Calls that are still waiting are
// cancelled when a game room is destroyed.
class TimeoutInfo : public Object, public virtual Destroyable, private CallbackHolder {
    CLASS()
public:
    TimeoutInfo(Text name, int delayMS, AnyFunction function, Ref<Array> params);

    void goTimeout();
    void cancel();
    void destroy() override { cancel(); }

    static void clearTimeouts();
    static void callFunction(AnyFunction function, Ref<Array> params);
    // All calls that still wait for their frame, in the order in which they were started.
    PROPERTY static Ref<List<Ref<TimeoutInfo>>> timeouts();

private:
    void onDue();
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;
    void leave();
    void log(const char* what) const;

    Text _name;
    int _delayMS;
    AnyFunction _function;
    Ref<Array> _params;
    // Counts the frames until the call; null when the call isn't waiting.
    Ref<FrameDelayTask> _frameDelay;
};
