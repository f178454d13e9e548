#pragma once

#include "common/gui/Destroyable.h"

class ITask;
class RaraClip;
class Room;
class SlotMachinePm;
class SlotRoomLoginResponse;
class UnlockRoomHint;
class UnlockRoomHintView;
class UserPm;

// Decides when a slot room tells the player which room the next level unlocks: some time after the player has entered
// the room or reached a level, while nothing else happens, and once a day on each level. Does nothing if the server's
// login response doesn't configure the hint.
class UnlockRoomHintPm : public Object {
    CLASS()
public:
    static constexpr double DAY_IN_MS = 86'400'000;
    // The current room's instance, or null while no slot room is open.
    static inline Ref<UnlockRoomHintPm> instance;

    // Dispatched every second while the hint is due, until a view calls onHintShown().
    PROPERTY Ref<Signal<Ref<Room>>> showUnlockRoomHint() const { return _showUnlockRoomHint; }
    void onHintShown();
    PROPERTY Ref<UnlockRoomHint> unlockRoomHint() const { return _unlockRoomHint; }

    HANDLES void onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response);

    INJECT Ref<UserPm> userPm;
    INJECT Ref<SlotMachinePm> slotPm;

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();
    void onLeveledUp(int levelNumber);
    Text storeKey() const;
    bool hasEnoughTimePassed() const;
    void onTimerTick();
    void tryToDisplayHint(Ref<Room> room);
    void stopTicking();

    Ref<UnlockRoomHint> _unlockRoomHint;
    Ref<UnlockRoomHintView> _view;
    // When the current level was reached, in milliseconds since the program started.
    int levelUpTime = 0;
    bool displayedHintOnCurrentLevel = false;
    Ref<Signal<Ref<Room>>> _showUnlockRoomHint = make<Signal<Ref<Room>>>();
};

// Shows for a while which room the next level unlocks, in the top bar's "unlockRoomHintHolder". Its clip has a
// "roomLabel" and a "levelLabel".
class UnlockRoomHintView : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit UnlockRoomHintView(Ref<UnlockRoomHintPm> model);
    void destroy() override;

private:
    void onHintDue(Ref<Room> room);
    void hide();

    const Ref<UnlockRoomHintPm> _model;
    Ref<RaraClip> _clip;
    Ref<ITask> _loading;
    bool _hasArt = false;
};
