#pragma once

#include "runtime/Runtime.h"

class FireJackpotRewardMiniGameData;
class ITask;

// How a slot room presents a reward of its fire jackpot that came as a mini-game. Both give null when it can't.
class IFireJackpotRewardTaskFactory : public Interface {
    INTERFACE()
    // The whole show, which also pays the reward.
    virtual Ref<ITask> createTask(Ref<FireJackpotRewardMiniGameData> gameData) = 0;
    // For after a win that was shown another way.
    virtual Ref<ITask> createResetTask(Ref<FireJackpotRewardMiniGameData> gameData) = 0;
};

class FireJackpotRewardTaskFactory : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<IFireJackpotRewardTaskFactory> instance;
};
