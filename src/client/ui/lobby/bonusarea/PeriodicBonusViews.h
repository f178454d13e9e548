#pragma once

#include "common/gui/Destroyable.h"

class AvailabilityLevel;
class CountdownTimer;
class ITask;
class LobbyBonusArea;
class PeriodicBonusClaimResponse;
class RaraClip;
class SmartButton;

// Counts down to the periodic bonus: "com.orvanta.lobby.PeriodicBonusTimePending", with a "timeLeftLabel".
class PeriodicBonusTimePendingView : public Object, public virtual Destroyable {
    CLASS()
public:
    static Ref<List<Text>> getPakUrls();

    explicit PeriodicBonusTimePendingView(Ref<LobbyBonusArea> area) : _area(std::move(area)) {}
    void init();
    PROPERTY Ref<RaraClip> component() const { return _component; }
    void onShown();
    void destroy() override;

private:
    void onDue();

    const Ref<LobbyBonusArea> _area;
    Ref<RaraClip> _component;
    Ref<CountdownTimer> _countdown;
};

// Pays the periodic bonus out: "com.orvanta.lobby.PeriodicBonusClaim" of the bonus's own package, with a
// "claimButton". It plays "#Claimed" with the coins in its "amountLabel", and may have a "biggerPrize" for that boost.
class PeriodicBonusClaimView : public Object, public virtual Destroyable {
    CLASS()
public:
    // The usual one for a bonus that names none.
    static Text getPakUrl();
    static Ref<ITask> getLoadPakTask(Ref<AvailabilityLevel> level);

    explicit PeriodicBonusClaimView(Ref<LobbyBonusArea> area) : _area(std::move(area)) {}
    void init();
    PROPERTY Ref<RaraClip> component() const { return _component; }
    void destroy() override;

private:
    void claim();
    void allowClaim();
    // Not of a view: the player gets his prize though he has left the lobby meanwhile.
    static void onClaimed(Ref<PeriodicBonusClaimResponse> response);
    void celebrate(Ref<PeriodicBonusClaimResponse> response);

    // The one that is shown.
    static inline Ref<PeriodicBonusClaimView> _current;

    const Ref<LobbyBonusArea> _area;
    Ref<RaraClip> _component;
    Ref<SmartButton> _button;
};
