/*
 * Keeps the piggy banks that arrive with the application login and applies later changes to them.
 * A whole bank from the server replaces the entry with its id, while a spin answer only changes
 * some fields of a bank that is already listed. Both ways end by dispatching `_updated` with the
 * bank that is now in the list.
 */
#include "pm/PiggyBankPm.h"

#include "GameSignals.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/slot/PiggyBankSpinData.h"
#include "data/slot/SpinResponse.h"
#include "pm/KeyedCollection.h"
#include "rpc/CrossedAnswers.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"

void PiggyBankPm::init()
{
    instance = this;
    GameSignals::instance->applicationLoginResponseArrived->addOnce(this, &PiggyBankPm::onApplicationLoginResponse);
}

void PiggyBankPm::onApplicationLoginResponse(Ref<ApplicationLoginResponse> response)
{
    piggyBanks = response->piggyBanks;
}

Ref<PiggyBank> PiggyBankPm::getPiggyBankById(double id) const { return firstWith(piggyBanks, &PiggyBank::id, id); }

Ref<PiggyBank> PiggyBankPm::getPiggyBankByProgramName(Text programName) const
{
    return firstWith(piggyBanks, &PiggyBank::programName, programName);
}

void PiggyBankPm::update(Ref<PiggyBank> piggyBank)
{
    if (!piggyBank)
        return;
    replaceOrAppend(piggyBanks, piggyBank, &PiggyBank::id);
    _updated->dispatch(piggyBank);
}

void PiggyBankPm::onSpinResponse(Ref<SpinResponse> response) { updateOnResponse(response->piggyBanks); }

void PiggyBankPm::updateOnResponse(Ref<List<Ref<PiggyBankSpinData>>> piggyBankSpinDatas)
{
    for (auto& state : presentIn(piggyBankSpinDatas)) {
        auto bank = getPiggyBankById(state->id);
        // Spin data is only part of a bank, so it can't create an entry for an unknown id. Data
        // from an earlier call is skipped, so that a late answer doesn't bring back old values.
        if (!bank || isFromEarlierCall(*state, *bank))
            continue;
        bank->setCallTimes(state->callTimes());
        bank->value = state->value;
        bank->energy = state->energy;
        bank->piggyBankFull = state->piggyBankFull;
        _updated->dispatch(bank);
    }
}

void PiggyBankPm::refreshPiggyBank(double piggyBankId)
{
    // The answer goes straight to update(), so a bank that isn't listed yet is added.
    make<OrvixRPC>("piggyBankFacade", "refreshPiggyBank", make<GenericData>()->add("piggyBankId", piggyBankId),
        AnyFunction(this, &PiggyBankPm::update))
        ->onError([] { return true; })
        ->call();
}
