#pragma once

#include "common/tasks/NoOpTask.h"

class FireJackpot;

// Tells a player who enters the room of its fire jackpot.
// Not built yet: the popup; it never starts.
class FireJackpotRoomLoginPopup : public NoOpTask {
    CLASS()
public:
    explicit FireJackpotRoomLoginPopup(Ref<FireJackpot>) {}
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return false; }
};
