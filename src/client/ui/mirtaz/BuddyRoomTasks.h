#pragma once

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/tutorial/RoomTutorialManager.h"

class BuddyChallenge;
class BuddyGameData;
class ITask;
class MirtazLevelUpCelebrationTask;
class RaraClipsImageCache;

// What a spin has done for the team, once its reels stand: prizes, the attack, a game that was won, what other players
// did meanwhile, and the end of the level.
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

// From the celebration of a completed level to the games that it brings.
class BuddyChallengeLevelUpTask : public TaskSequence {
    CLASS()
public:
    explicit BuddyChallengeLevelUpTask(Ref<BuddyChallenge> completed);
    // The offer to double them, in the celebration that is shown, can be taken only once.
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

// Tells who has dug up the player's coins.
class MirtazSnagIncidentsTask : public TaskSequence {
    CLASS()
public:
    PROPERTY static Ref<RaraClipsImageCache> ImageCache();
    // Any list of SnagIncident.
    explicit MirtazSnagIncidentsTask(Value incidents);
};

// Greets a new player of the Mirtaz edition, and points at the spin button.
class MirtazTutorialManager : public RoomTutorialManager {
    CLASS()
public:
    Ref<ITask> getFirstDisplayTask() override;
};
