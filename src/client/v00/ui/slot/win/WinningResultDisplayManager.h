#pragma once

#include "runtime/Runtime.h"

class SlotRoomSignals;
class TaskSequence;

// Executes the tasks that display a win.
class IWinningResultDisplayManager : public Interface {
    INTERFACE()
    // Executes the tasks. Dispatches the room's signals winDisplayStarting before and winDisplayStopped after them.
    virtual void play(Ref<TaskSequence> sequence) = 0;
};

class WinningResultDisplayManager : public Object, public virtual IWinningResultDisplayManager {
    CLASS()
public:
    void play(Ref<TaskSequence> sequence) override;
    // Ends all displays without dispatching winDisplayStopped.
    ON_DESTROY void destroy();

    INJECT Ref<SlotRoomSignals> slotRoomSignals;

private:
    void onSequenceCompleted();

    // The running sequences. A new one doesn't end the previous ones.
    Ref<List<Ref<TaskSequence>>> _playing = make<List<Ref<TaskSequence>>>();
};
