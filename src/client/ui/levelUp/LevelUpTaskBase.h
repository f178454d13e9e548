#pragma once

#include "common/tasks/AbstractTask.h"

class TaskSequence;
class UserPm;

// Celebrates a new level: on the XP bar, then with the popups of a new VIP level and of a club. It completes as soon as
// that has begun, and the game goes on meanwhile. Rooms make its kinds by name, so that a module can replace them:
//
//     RaraUtils::createInstance("com.orvanta.client.ui.levelUp.SlotLevelUpTask")
class LevelUpTaskBase : public AbstractTask {
    CLASS()
public:
    explicit LevelUpTaskBase(int levelNumberBefore = 0, int levelNumberAfter = 0);

    // When the level has changed, or the launch value "level_up_test" is set.
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    // A kind puts its own steps in front.
    virtual void processTasks(Ref<TaskSequence> /*sequence*/) {}
    // The edition's way to show it.
    virtual Ref<ITask> createLevelUpXpBarTask();

    Ref<UserPm> userPm;
    int levelNumberBefore, levelNumberAfter;

private:
    void startFlow();
    void publishBalance();
};
