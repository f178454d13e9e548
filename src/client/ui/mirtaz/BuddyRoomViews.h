#pragma once

#include "ui/mirtaz/BuddyClipView.h"

class Buddy;
class BuddyChallenge;
class BuddyEnemyWave;
class BuddyView;
class EnemyBuddyGoal;
class ITask;
class RaraClip;
class SlotGameState;

// The views around the reels of the Mirtaz edition.

// The scene in which the team fights. If the clip is empty, "Mirtaz_Room_Scene" from the shared package is added to it.
class SlotRoomBuddyView : public BuddyClipView {
    CLASS()
public:
    static inline Ref<SlotRoomBuddyView> instance;
    explicit SlotRoomBuddyView(Ref<RaraClip> clip);

    PROPERTY Ref<RaraClip> levelUpCelebrationHolder() const;
    // The buddy that fights, or null if the scene shows none.
    PROPERTY Ref<BuddyView> buddyView() const { return _buddyView; }
    // Shows the buddy that fights now. This is the leader of the current challenge or, while the leader is frozen, the
    // challenge's fighter. If that buddy can't fight either, the team's first active buddy is shown.
    void showFighter();
    void replaceBuddy(Ref<Buddy> buddy);
    // Shows a message about a prize; `label` is "#Energy" or "#Shield". Returns the clip from which the prize flies
    // away.
    Ref<RaraClip> showPrize(Text label, double amount);

protected:
    void subscribe() override;
    void update() override { showFighter(); }

private:
    void onSpinError();
    void applyStopSpeed(Ref<SlotGameState> state);

    Ref<BuddyView> _buddyView;
};

// Shows how far the team has come: the chapter, the level, and the challenge's goals in "goal_0", "goal_1" ...
class BuddyChallengeView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyChallengeView(Ref<RaraClip> clip);
    void show(Ref<BuddyChallenge> challenge);
};

// Shows the current enemy and its health.
class BuddyEnemyView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyEnemyView(Ref<RaraClip> holder);

    void show(Ref<EnemyBuddyGoal> goal);
    // Returns how much more damage the enemy has taken in `goal` than is shown now.
    double damageTo(Ref<EnemyBuddyGoal> goal) const;
    // Returns a task that shows how the enemy is hit, or defeated if no health is left.
    Ref<ITask> createHitTask(Ref<EnemyBuddyGoal> goal);

private:
    void showHealth(Ref<EnemyBuddyGoal> goal);
    void place(Ref<BuddyEnemyWave> wave);

    Ref<EnemyBuddyGoal> _goal;
    Ref<RaraClip> _enemy;
    // Identifies the enemy that is shown or being loaded: its level and wave, or null.
    Text _shown;
};

// The attack that flies from the buddy to the enemy. Its clip has the label "#Attack" and the text field "damageLabel".
class BuddyAttackAnimationView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyAttackAnimationView(Ref<RaraClip> clip);
    // Returns a task that plays the attack. It completes at the clip's event "hit" or, if the clip has none, at the end
    // of the animation.
    static Ref<ITask> createAttackTask(double damage);

private:
    static inline Ref<BuddyAttackAnimationView> _last;
};

// Shows the energy that a spin costs, in "betLabel".
class MirtazEnergyBetLabelView : public BuddyClipView {
    CLASS()
public:
    explicit MirtazEnergyBetLabelView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;
};

// Lets the player change the bet. The "betButton" chooses the next higher bet, and after the highest one the lowest.
class BuddyEnergyBetPanel : public MirtazEnergyBetLabelView {
    CLASS()
public:
    explicit BuddyEnergyBetPanel(Ref<RaraClip> clip);

private:
    void changeBet();
};

// Points at a button if the player has done nothing for a while. The clip's client property "idleSeconds" says how
// long; the default is 20.
class ControlButtonHintView : public BuddyClipView {
    CLASS()
public:
    static void register_();
    explicit ControlButtonHintView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;

private:
    int _busyAt = 0;
    bool _isShown = false;
};
