#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class PiggyBank;
class PiggyBankSpinData;
class SpinResponse;

// The player's piggy banks, as the first login of this run has listed them. They fill up while the player plays. The
// functions return null if there is no such piggy bank.
class PiggyBankPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<PiggyBankPm> instance;

    // All piggy banks of the player. Null before the application login.
    Ref<List<Ref<PiggyBank>>> piggyBanks;
    Ref<PiggyBank> getPiggyBankById(double id) const;
    Ref<PiggyBank> getPiggyBankByProgramName(Text programName) const;

    // Replaces the piggy bank with the same id or, if there is none, adds it. Does nothing if it is null.
    void update(Ref<PiggyBank> piggyBank);
    void updateOnResponse(Ref<List<Ref<PiggyBankSpinData>>> piggyBankSpinDatas);
    // Asks the server for the current state of this piggy bank. If that fails, the player isn't told.
    void refreshPiggyBank(double piggyBankId);
    PROPERTY Ref<Signal<Ref<PiggyBank>>> updated() const { return _updated; }

    HANDLES void onSpinResponse(Ref<SpinResponse> response);

private:
    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);

    const Ref<Signal<Ref<PiggyBank>>> _updated = make<Signal<Ref<PiggyBank>>>();
};
