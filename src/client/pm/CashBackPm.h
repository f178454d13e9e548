#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class CashBackData;
class CashBackDefinition;
class SpinResponse;

// The cash backs that the player can activate, and those that are active. An active cash back collects a prize while
// the player spins, until it expires.
class CashBackPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<CashBackPm> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }
    void onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);

    PROPERTY Ref<List<Ref<CashBackDefinition>>> definitions() const { return _definitions; }
    // Returns the cash backs that are running, or that the player has activated.
    Ref<List<Ref<CashBackDefinition>>> getActiveDefinitions() const;
    // Returns the player's activation of this cash back, which may have expired. Returns null if the player hasn't
    // activated it.
    Ref<CashBackData> getActiveCashBackData(double cashBackDefinitionId) const;
    // Dispatched after each change of the cash backs, but not at the login.
    const Ref<Signal<>> updated = make<Signal<>>();

    void activateCashBack(Ref<CashBackData> activeCashBack);
    // Tells the server that an activation has ended. The server then puts the prize into the inbox. Called
    // automatically when an activation expires.
    void onCashBackActivationEnded(double cashBackDefinitionId);
    // Lets testers end an activation before its time.
    void endActivationNow(double cashBackDefinitionId);

private:
    void reportExpired();

    Ref<List<Ref<CashBackDefinition>>> _definitions = make<List<Ref<CashBackDefinition>>>();
    Ref<List<Ref<CashBackData>>> _activeCashBacks = make<List<Ref<CashBackData>>>();
    // The `CallTimes::sent` of the last call that has changed `_activeCashBacks`.
    int _latestCall = 0;
    // The activations whose end was reported to the server: the expiration time of the last one for each cash back, by
    // the id of the cash back's definition.
    Ref<Map<double, double>> _reportedEnds = make<Map<double, double>>();
};
