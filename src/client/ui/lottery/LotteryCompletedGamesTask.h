#pragma once

#include "common/tasks/AbstractTask.h"

class LotteryGame;
class TaskSequence;

// After the login: shows the raffles that were held while the player was away, one after the other.
class LotteryCompletedGamesTask : public AbstractTask {
    CLASS()
public:
    // In milliseconds. An older one is claimed unseen.
    static inline double OLD_RAFFLE_AGE = 1'209'600'000;

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // Null for a game that has nothing to show.
    static Ref<ITask> createPopup(Ref<LotteryGame> game);

    Ref<TaskSequence> tasks;
};
