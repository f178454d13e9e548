#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class PeriodicBonusClaimResponse;
class UserPeriodicBonus;

// The lobby's bonus, which the player can claim again and again. It neither pays nor shows the prize: those do who
// listen for the answer.
class PeriodicBonusPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<PeriodicBonusPm> instance;

    // Null for a player who has none.
    Ref<UserPeriodicBonus> periodicBonus;
    bool hasPeriodicBonus() const { return bool(periodicBonus); }
    PROPERTY bool canClaimBonus() const { return hasPeriodicBonus() && getTimeLeftUntilUserCanClaimBonus() <= 0; }
    // In milliseconds; -1 without a bonus.
    double getTimeLeftUntilUserCanClaimBonus() const;

    void claimPeriodicBonus();
    // The next bonus is held by then.
    PROPERTY Ref<Signal<Ref<PeriodicBonusClaimResponse>>> periodicBonusResponse() const { return _response; }
    // It ended without an answer.
    const Ref<Signal<>> claimFailed = make<Signal<>>();

    // Makes it due at once.
    void applyFasterBonus();
    // Just before that, and after each login.
    PROPERTY Ref<Signal<>> tickDownFaster() const { return _tickDownFaster; }

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onPeriodicBonusClaimResponse(Ref<PeriodicBonusClaimResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    INJECT Function<void(Ref<Object>)> dispatcher;
    const Ref<Signal<Ref<PeriodicBonusClaimResponse>>> _response = make<Signal<Ref<PeriodicBonusClaimResponse>>>();
    const Ref<Signal<>> _tickDownFaster = make<Signal<>>();
};
