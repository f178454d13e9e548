#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "ui/levelUp/LevelUpXpBarTask.h"

class UserPm;

// What the player gets for rising from one level to another: coins, VIP points, a higher bet, a room. Art shows it in
// "levelLabel" and in the rows "bonus0" to "bonus3"; a row has a frame for each kind, and "valueLabel". It goes to
// "#Rows2" and the like, for as many as there are.
class LevelUpRewards : public Object {
    CLASS()
public:
    LevelUpRewards(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter);

    // Answers the rows that it has filled; they are hidden yet.
    Ref<List<Ref<RaraClip>>> fill(Ref<RaraClip> clip) const;
    static void reveal(Ref<RaraClip> row);
    // The XP bar slides back and begins the new level.
    void moveBarOn() const;
    // Coins fly from there to the balance, if there are any to get.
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

// The same with all rewards at once.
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

// The same in a popup, where the player collects.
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
