#pragma once

#include "runtime/Runtime.h"

class SlotRoomSignals;
class TaskSequence;

class IWinningResultDisplayManager : public Interface {
    INTERFACE()
    // Runs the show of a win between the room's signals winDisplayStarting and winDisplayStopped.
    virtual void play(Ref<TaskSequence> sequence) = 0;
};

class WinningResultDisplayManager : public Object, public virtual IWinningResultDisplayManager {
    CLASS()
public:
    void play(Ref<TaskSequence> sequence) override;
    // Nobody is told that the show has stopped.
    ON_DESTROY void destroy();

    INJECT Ref<SlotRoomSignals> slotRoomSignals;

private:
    void onSequenceCompleted();

    // One that is played does not end those before it.
    Ref<List<Ref<TaskSequence>>> _playing = make<List<Ref<TaskSequence>>>();
};
