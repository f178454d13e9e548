#pragma once

#include "common/tasks/AbstractTask.h"

class LotteryGame;
class TaskSequence;

// Shows the raffles that were held while the player was away, one after the other. Runs after the login.
class LotteryCompletedGamesTask : public AbstractTask {
    CLASS()
public:
    // The age in milliseconds from which a raffle is claimed without being shown.
    static inline double OLD_RAFFLE_AGE = 1'209'600'000;

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // Returns a task that shows the game's raffle. Returns null if the game has no popup or is too old; it is then
    // claimed without being shown.
    static Ref<ITask> createPopup(Ref<LotteryGame> game);

    Ref<TaskSequence> tasks;
};
