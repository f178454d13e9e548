#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class PiggyBank;
class PiggyBankSpinData;
class SpinResponse;

// The player's piggy banks: those of the run's first login, filled by what is played. What is not found is null.
class PiggyBankPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<PiggyBankPm> instance;

    // Null before the application login.
    Ref<List<Ref<PiggyBank>>> piggyBanks;
    Ref<PiggyBank> getPiggyBankById(double id) const;
    Ref<PiggyBank> getPiggyBankByProgramName(Text programName) const;

    // In the place of the one of that id, else at the end. Null changes nothing.
    void update(Ref<PiggyBank> piggyBank);
    void updateOnResponse(Ref<List<Ref<PiggyBankSpinData>>> piggyBankSpinDatas);
    // Asks the server; a failure is not shown.
    void refreshPiggyBank(double piggyBankId);
    PROPERTY Ref<Signal<Ref<PiggyBank>>> updated() const { return _updated; }

    HANDLES void onSpinResponse(Ref<SpinResponse> response);

private:
    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);

    const Ref<Signal<Ref<PiggyBank>>> _updated = make<Signal<Ref<PiggyBank>>>();
};
