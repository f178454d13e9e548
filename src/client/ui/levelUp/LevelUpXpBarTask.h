#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;
class ExecutionContext;
class LevelUpRewards;
class TouchHelper;
class UserPm;

// A message drops from the XP bar and tells the rewards one after the other. It stays until the player has had time to
// read it or taps it, while the task ends earlier, so that the game can go on. The task goes by the clock, not by its
// clips: a turn of the device, which takes those away, doesn't hold it up.
class LevelUpXpBarTask : public AbstractTask {
    CLASS()
public:
    LevelUpXpBarTask(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    // Duration in milliseconds.
    virtual int timeBetweenRewards() const { return 550; }

private:
    Ref<List<Ref<RaraClip>>> showMessage();
    void hideMessage();

    Ref<LevelUpRewards> _rewards;
    Ref<RaraClip> _message, _highlight;
    Ref<TouchHelper> _touches;
};
