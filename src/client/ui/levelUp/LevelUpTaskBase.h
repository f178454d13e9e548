#pragma once

#include "common/tasks/AbstractTask.h"

class TaskSequence;
class UserPm;

// Celebrates a new level: on the XP bar, then with the popups of a new VIP level and of a club. The task completes as
// soon as this has begun, and the game goes on meanwhile. Rooms create its subclasses by name, so that a module can
// replace them:
//
//     RaraUtils::createInstance("com.orvanta.client.ui.levelUp.SlotLevelUpTask")
class LevelUpTaskBase : public AbstractTask {
    CLASS()
public:
    explicit LevelUpTaskBase(int levelNumberBefore = 0, int levelNumberAfter = 0);

    // Returns true if the level has changed, or if the launch value "level_up_test" is set.
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    // Adds steps that come before the celebration of the new level. Does nothing unless a subclass overrides it.
    virtual void processTasks(Ref<TaskSequence> /*sequence*/) {}
    // Returns the task with which this edition shows the new level.
    virtual Ref<ITask> createLevelUpXpBarTask();

    Ref<UserPm> userPm;
    int levelNumberBefore, levelNumberAfter;

private:
    void startFlow();
    void publishBalance();
};
