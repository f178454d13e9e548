#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;
class ExecutionContext;
class LevelUpRewards;
class TouchHelper;
class UserPm;

// Shows a message below the XP bar that lists the rewards one after the other. The message stays until the player has
// had time to read it or taps it. The task ends earlier, so that the game can go on. Its steps follow the clock, not
// the clips, so it also ends if the clips are removed because the device was rotated.
class LevelUpXpBarTask : public AbstractTask {
    CLASS()
public:
    LevelUpXpBarTask(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    // The milliseconds from one reward to the next.
    virtual int timeBetweenRewards() const { return 550; }

private:
    Ref<List<Ref<RaraClip>>> showMessage();
    void hideMessage();

    Ref<LevelUpRewards> _rewards;
    Ref<RaraClip> _message, _highlight;
    Ref<TouchHelper> _touches;
};
