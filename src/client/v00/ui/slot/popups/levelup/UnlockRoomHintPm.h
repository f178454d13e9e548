#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class Room;
class SlotMachinePm;
class SlotRoomLoginResponse;
class UnlockRoomHint;
class UnlockRoomHintView;
class UserPm;

// Decides when a slot room tells of the room that the next level opens: some time after the entry or a level-up, while
// nothing else goes on, and once a day on each level. Without the login's rule it never does.
class UnlockRoomHintPm : public Object {
    CLASS()
public:
    static constexpr double DAY_IN_MS = 86'400'000;
    // Null outside a slot room.
    static inline Ref<UnlockRoomHintPm> instance;

    // Each second, until a view has shown it.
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
    // In milliseconds since the program began.
    int levelUpTime = 0;
    bool displayedHintOnCurrentLevel = false;
    Ref<Signal<Ref<Room>>> _showUnlockRoomHint = make<Signal<Ref<Room>>>();
};

// Shows that hint for a while in the top bar's "unlockRoomHintHolder": a clip with "roomLabel" and "levelLabel".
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
    bool _hasAskedForArt = false, _hasArt = false;
};
