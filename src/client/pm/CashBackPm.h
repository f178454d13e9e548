#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class CashBackData;
class CashBackDefinition;
class SpinResponse;

// The periods of cash back, and the player's activations with the prizes that they have gathered.
class CashBackPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<CashBackPm> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }
    void onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);

    PROPERTY Ref<List<Ref<CashBackDefinition>>> definitions() const { return _definitions; }
    // Those that run, or have an activation that does.
    Ref<List<Ref<CashBackDefinition>>> getActiveDefinitions() const;
    // Null without one; it may have expired.
    Ref<CashBackData> getActiveCashBackData(double cashBackDefinitionId) const;
    // Not at the login.
    const Ref<Signal<>> updated = make<Signal<>>();

    void activateCashBack(Ref<CashBackData> activeCashBack);
    // Tells the server, which then puts the prize into the inbox. The model calls this itself when an activation has
    // expired.
    void onCashBackActivationEnded(double cashBackDefinitionId);
    // For testers.
    void endActivationNow(double cashBackDefinitionId);

private:
    void reportExpired();

    Ref<List<Ref<CashBackDefinition>>> _definitions = make<List<Ref<CashBackDefinition>>>();
    Ref<List<Ref<CashBackData>>> _activeCashBacks = make<List<Ref<CashBackData>>>();
    // The expiration time of the last activation whose end the server was told, by the id of its definition.
    Ref<Map<double, double>> _reportedEnds = make<Map<double, double>>();
};
