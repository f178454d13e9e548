#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Geometry.h"

class RaraClip;

// The child "enemyHolder" plays "#Hit" and "#Replace", whose event "put_new_enemy" moves its child "enemy" on to the
// next of the frames "#Enemy0", "#Enemy1" ...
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

// Somebody who strikes: the clip plays "#Hit", and tells the shared signal of its name and "_Hit" when the blow lands.
class ClickerCharacter : public Object {
    CLASS()
public:
    void init(Ref<RaraClip> mainView, Text instanceName, Text name);
    void onHit();

private:
    Ref<RaraClip> _clip;
    Text _name;
};

// The coins of a tap, rising from the finger in one of the clip's animations "#Play...". It has a "coinsLabel".
class ClickerClickAnimation : public Object {
    CLASS()
public:
    explicit ClickerClickAnimation(Ref<RaraClip> clip);

    void init();
    // The point is in the button's coordinates.
    void playRandomAnimation(Point touchPoint, Ref<RaraClip> buttonClip, double coins);

private:
    const Ref<RaraClip> _clip;
    Ref<List<Text>> _animations;
};
