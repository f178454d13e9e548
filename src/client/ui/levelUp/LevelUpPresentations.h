#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "ui/levelUp/LevelUpXpBarTask.h"

class UserPm;

// The rewards for rising from one level to another: coins, VIP points, a higher bet, a room. A clip shows them in
// "levelLabel" and in the rows "bonus0" to "bonus3". Each row has a frame for each kind of reward, and a "valueLabel".
// The clip's "panel" goes to a label such as "#Rows2", depending on the number of rewards.
class LevelUpRewards : public Object {
    CLASS()
public:
    LevelUpRewards(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter);

    // Fills the clip, and returns the rows that contain rewards. They are still hidden.
    Ref<List<Ref<RaraClip>>> fill(Ref<RaraClip> clip) const;
    static void reveal(Ref<RaraClip> row);
    // Lets the XP bar slide back and begin the new level.
    void moveBarOn() const;
    // Lets the coins fly from the source to the balance, if there are any.
    void pay(Ref<DisplayObject> source) const;

private:
    struct Reward {
        Text frame, value;
    };

    Ref<UserPm> _userPm;
    int _levelNumber;
    double _coins;
    std::vector<Reward> _rewards;
};

// Shows all rewards for a new level at once, in a message below the XP bar.
class LevelUpXpBarParallelBonusesTask : public LevelUpXpBarTask {
    CLASS()
public:
    LevelUpXpBarParallelBonusesTask(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter)
        : LevelUpXpBarTask(userPm, levelNumberBefore, levelNumberAfter)
    {
    }

protected:
    int timeBetweenRewards() const override { return 0; }
};

// Shows the rewards for a new level in a popup, where the player collects them.
class LevelUpPopup : public BaseMessagePopup {
    CLASS()
public:
    LevelUpPopup(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter);

protected:
    void showImpl() override;
    void beforeHidePopupAnimationStarts() override;

private:
    Ref<LevelUpRewards> _rewards;
};
