#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class PeriodicBonusClaimResponse;
class UserPeriodicBonus;

// The lobby's bonus, which the player can claim again and again. This class neither pays nor shows the prize. The
// listeners of `periodicBonusResponse` do that.
class PeriodicBonusPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<PeriodicBonusPm> instance;

    // The bonus that the player can claim now or later, or null if there is none.
    Ref<UserPeriodicBonus> periodicBonus;
    bool hasPeriodicBonus() const { return bool(periodicBonus); }
    PROPERTY bool canClaimBonus() const { return hasPeriodicBonus() && getTimeLeftUntilUserCanClaimBonus() <= 0; }
    // Returns the time until the player can claim the bonus, in milliseconds. Returns -1 if there is no bonus.
    double getTimeLeftUntilUserCanClaimBonus() const;

    void claimPeriodicBonus();
    // Dispatched with the answer to a claim. By then, `periodicBonus` is already the next bonus.
    PROPERTY Ref<Signal<Ref<PeriodicBonusClaimResponse>>> periodicBonusResponse() const { return _response; }
    // Dispatched when a claim has failed.
    const Ref<Signal<>> claimFailed = make<Signal<>>();

    // Lets the player claim the bonus at once.
    void applyFasterBonus();
    // Dispatched just before applyFasterBonus() changes the bonus, and after each login.
    PROPERTY Ref<Signal<>> tickDownFaster() const { return _tickDownFaster; }

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onPeriodicBonusClaimResponse(Ref<PeriodicBonusClaimResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    INJECT Function<void(Ref<Object>)> dispatcher;
    const Ref<Signal<Ref<PeriodicBonusClaimResponse>>> _response = make<Signal<Ref<PeriodicBonusClaimResponse>>>();
    const Ref<Signal<>> _tickDownFaster = make<Signal<>>();
};
