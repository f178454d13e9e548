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

// What stands around the reels of the Mirtaz edition.

// The scene in which the team fights. A clip without children gets "Mirtaz_Room_Scene" of the shared package.
class SlotRoomBuddyView : public BuddyClipView {
    CLASS()
public:
    static inline Ref<SlotRoomBuddyView> instance;
    explicit SlotRoomBuddyView(Ref<RaraClip> clip);

    PROPERTY Ref<RaraClip> levelUpCelebrationHolder() const;
    // Null while the scene has none.
    PROPERTY Ref<BuddyView> buddyView() const { return _buddyView; }
    // The challenge's fighter, else its leader; another one while that is frozen.
    void showFighter();
    void replaceBuddy(Ref<Buddy> buddy);
    // Plays the scene's message "#Energy" or "#Shield", and tells from where its things fly.
    Ref<RaraClip> showPrize(Text label, double amount);

protected:
    void subscribe() override;
    void update() override { showFighter(); }

private:
    void onSpinError();
    void applyStopSpeed(Ref<SlotGameState> state);

    Ref<BuddyView> _buddyView;
};

// The chapter, and "goal_0", "goal_1" ... of the challenge.
class BuddyChallengeView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyChallengeView(Ref<RaraClip> clip);
    void show(Ref<BuddyChallenge> challenge);
};

// The enemy that is fought now, with its health.
class BuddyEnemyView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyEnemyView(Ref<RaraClip> holder);

    void show(Ref<EnemyBuddyGoal> goal);
    // How much further that goal is than what is shown.
    double damageTo(Ref<EnemyBuddyGoal> goal) const;
    // The enemy takes the blow, and falls if that was its last.
    Ref<ITask> createHitTask(Ref<EnemyBuddyGoal> goal);

private:
    void showHealth(Ref<EnemyBuddyGoal> goal);
    void place(Ref<BuddyEnemyWave> wave);

    Ref<EnemyBuddyGoal> _goal;
    Ref<RaraClip> _enemy;
    // The level and the wave of the enemy that is shown, or loading.
    Text _shown;
};

// What flies from the buddy to the enemy at "#Attack", and "damageLabel".
class BuddyAttackAnimationView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyAttackAnimationView(Ref<RaraClip> clip);
    // It ends with the art's event "hit", or else with the animation.
    static Ref<ITask> createAttackTask(double damage);

private:
    static inline Ref<BuddyAttackAnimationView> _last;
};

// "betLabel": the energy that a spin takes.
class MirtazEnergyBetLabelView : public BuddyClipView {
    CLASS()
public:
    explicit MirtazEnergyBetLabelView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;
};

// Its "betButton" goes to the next bet, and from the highest to the lowest.
class BuddyEnergyBetPanel : public MirtazEnergyBetLabelView {
    CLASS()
public:
    explicit BuddyEnergyBetPanel(Ref<RaraClip> clip);

private:
    void changeBet();
};

// Points at a control once the player has done nothing for the clip's "idleSeconds".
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
