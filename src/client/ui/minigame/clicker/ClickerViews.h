#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Geometry.h"

class RaraClip;

// Shows the enemies one after the other. When one is hit, the view's child "enemyHolder" plays "#Hit". When one is
// defeated, "enemyHolder" plays "#Replace". When this animation dispatches the event "put_new_enemy", the child "enemy"
// goes to the next of the labels "#Enemy0", "#Enemy1" ...
class ClickerMiniGameEnemiesManager : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit ClickerMiniGameEnemiesManager(Ref<RaraClip> mainView);

    void init();
    void onHit();
    void replaceEnemy();
    void destroy() override { endCallbacks(this); }

    const Ref<Signal<>> putNewEnemySignal = make<Signal<>>();
    const Ref<Signal<>> replaceCompleteSignal = make<Signal<>>();

private:
    void putNewEnemy();
    void onReplaced();

    const Ref<RaraClip> _holder;
    int _enemyIndex = 0;
    bool _isEnemyDue = false;
};

// A character that attacks the enemies. Its clip plays "#Hit". When the blow lands, a shared signal is dispatched whose
// name consists of the character's name and "_Hit", for example "Buddy_Hit".
class ClickerCharacter : public Object {
    CLASS()
public:
    void init(Ref<RaraClip> mainView, Text instanceName, Text name);
    void onHit();

private:
    Ref<RaraClip> _clip;
    Text _name;
};

// Shows the coins that a tap has earned, at the place that was touched. Plays one of the clip's labels that start with
// "#Play", chosen at random. The clip contains a "coinsLabel".
class ClickerClickAnimation : public Object {
    CLASS()
public:
    explicit ClickerClickAnimation(Ref<RaraClip> clip);

    void init();
    // Plays the animation at the point that was touched, which is in the coordinates of `buttonClip`.
    void playRandomAnimation(Point touchPoint, Ref<RaraClip> buttonClip, double coins);

private:
    const Ref<RaraClip> _clip;
    Ref<List<Text>> _animations;
};
