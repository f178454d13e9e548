#pragma once

#include "runtime/Runtime.h"

class FireJackpotRewardMiniGameData;
class ITask;

// Creates the tasks with which a slot room presents a fire jackpot reward that is a mini-game. Both functions return
// null if the room can't present it.
class IFireJackpotRewardTaskFactory : public Interface {
    INTERFACE()
    // Returns a task that presents the whole reward and pays it.
    virtual Ref<ITask> createTask(Ref<FireJackpotRewardMiniGameData> gameData) = 0;
    // Returns a task that resets the jackpot after a win that was presented in another way.
    virtual Ref<ITask> createResetTask(Ref<FireJackpotRewardMiniGameData> gameData) = 0;
};

// Gives access to the IFireJackpotRewardTaskFactory of the current slot room, which creates the tasks that present
// rewards.
class FireJackpotRewardTaskFactory : public Object {
    CLASS()
public:
    // The shared instance, or null if the player isn't in a slot room.
    static inline Ref<IFireJackpotRewardTaskFactory> instance;
};
