#pragma once

#include "common/gui/Destroyable.h"

class AvailabilityLevel;
class CountdownTimer;
class ITask;
class LobbyBonusArea;
class PeriodicBonusClaimResponse;
class RaraClip;
class SmartButton;

// Counts down to the periodic bonus. Its clip is "com.orvanta.lobby.PeriodicBonusTimePending", with a "timeLeftLabel".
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

// Lets the player claim the periodic bonus. Its clip is "com.orvanta.lobby.PeriodicBonusClaim" of the bonus's own
// package, with a "claimButton". It plays "#Claimed" with the coins in its "amountLabel". It may have a "biggerPrize",
// which is only visible if the prize was increased.
class PeriodicBonusClaimView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Returns the package with the art of the bonus, which is the default package if the bonus doesn't name one.
    static Text getPakUrl();
    static Ref<ITask> getLoadPakTask(Ref<AvailabilityLevel> level);

    explicit PeriodicBonusClaimView(Ref<LobbyBonusArea> area) : _area(std::move(area)) {}
    void init();
    PROPERTY Ref<RaraClip> component() const { return _component; }
    void destroy() override;

private:
    void claim();
    void allowClaim();
    // Gives the player the prize. Static, because this also happens if the player has left the lobby and the view is
    // gone.
    static void onClaimed(Ref<PeriodicBonusClaimResponse> response);
    void celebrate(Ref<PeriodicBonusClaimResponse> response);

    // The view that the lobby shows now, or null.
    static inline Ref<PeriodicBonusClaimView> _current;

    const Ref<LobbyBonusArea> _area;
    Ref<RaraClip> _component;
    Ref<SmartButton> _button;
};
