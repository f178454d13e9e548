#pragma once

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/tutorial/RoomTutorialManager.h"

class BuddyChallenge;
class BuddyGameData;
class ITask;
class MirtazLevelUpCelebrationTask;
class RaraClipsImageCache;

// Shows what a spin has done for the team, after the reels have stopped: prizes, the attack, a mini-game that was won,
// what other players have done in the meantime, and the end of the level.
class BuddySpinResultTask : public TaskSequence {
    CLASS()
public:
    explicit BuddySpinResultTask(Ref<BuddyGameData> data);

private:
    void payPrizes();
    Ref<ITask> createAttack();
    void showProgress();
    Ref<ITask> createStrikes();

    const Ref<BuddyGameData> _data;
};

// Celebrates a completed level, plays the mini-games that it awards, and starts the next level.
class BuddyChallengeLevelUpTask : public TaskSequence {
    CLASS()
public:
    explicit BuddyChallengeLevelUpTask(Ref<BuddyChallenge> completed);
    // Disables the offer to double the rewards in the current celebration, because it can be taken only once.
    static void notifyLevelUpRewardsDoubled();
    PROPERTY static bool isCelebrating() { return bool(_celebration); }

    void cancel() override;

private:
    Ref<ITask> createCelebration();
    void endCelebration();
    void beginNextLevel();

    static inline Ref<MirtazLevelUpCelebrationTask> _celebration;
    const Ref<BuddyChallenge> _completed;
};

// Shows which players have dug up some of the player's coins.
class MirtazSnagIncidentsTask : public TaskSequence {
    CLASS()
public:
    PROPERTY static Ref<RaraClipsImageCache> ImageCache();
    // Shows these incidents. `incidents` can be any kind of list that contains SnagIncident objects.
    explicit MirtazSnagIncidentsTask(Value incidents);
};

// Welcomes a new player of the Mirtaz edition, and points at the spin button.
class MirtazTutorialManager : public RoomTutorialManager {
    CLASS()
public:
    Ref<ITask> getFirstDisplayTask() override;
};
