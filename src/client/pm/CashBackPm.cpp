/*
 * Merges what the login, the spin responses and new activations say about the player's cash backs.
 * Calls may be answered out of order, so _latestCall remembers the newest call whose list was
 * taken over, and spin responses of older calls are dropped. Ended activations are looked for on
 * the application timer and before each spin response is applied. Each end is reported to the
 * server, which answers before the inbox is refreshed.
 */
#include "pm/CashBackPm.h"

#include "GameClock.h"
#include "GameSignals.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/cashback/CashBackData.h"
#include "data/slot/SpinResponse.h"
#include "pm/InboxPm.h"
#include "rpc/CrossedAnswers.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "ui/GameTimer.h"

static void tellServer(Text method, double definitionId)
{
    // The prize goes to the inbox, so the inbox is refreshed when the answer arrives. Its model
    // may be gone by then.
    make<OrvixRPC>("cashBackFacade", method, make<GenericData>()->add("cashBackDefinitionId", definitionId), [] {
        if (auto inbox = InboxPm::instance)
            inbox->refreshNow();
    })->call();
}

void CashBackPm::init()
{
    GameSignals::instance->applicationLoginResponseArrived->addOnce(
        this, [this](Ref<Object> login) { onApplicationLoginResponseArrived(as<ApplicationLoginResponse>(login)); });
    GameTimer::instance()->application()->add(this, &CashBackPm::reportExpired);
    instance = this;
}

void CashBackPm::onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response)
{
    auto sent = response->appLoginCashBack;
    if (sent && sent->cashBackDefinitions)
        _definitions = sent->cashBackDefinitions;
    if (sent && sent->activeCashBacks)
        _activeCashBacks = sent->activeCashBacks;
}

void CashBackPm::onSpinResponse(Ref<SpinResponse> response)
{
    // This comes first, because the response doesn't contain cash backs that have just expired.
    reportExpired();
    // The answers of two calls may have crossed.
    int call = response->callTimes().sent;
    // For example, once the answer of call 8 was applied, a late answer of call 7 is ignored.
    if (call < _latestCall)
        return;
    _latestCall = call;
    // A response without cash backs means that none is active, so the list is emptied. It must not
    // become null, because activateCashBack() pushes to it.
    _activeCashBacks = response->cashBacks ? response->cashBacks : make<List<Ref<CashBackData>>>();
    updated->dispatch();
}

Ref<List<Ref<CashBackDefinition>>> CashBackPm::getActiveDefinitions() const
{
    auto active = make<List<Ref<CashBackDefinition>>>();
    for (auto& definition : presentIn(_definitions))
        if (auto data = getActiveCashBackData(definition->id); definition->isActive() || (data && data->isActive()))
            active->push(definition);
    return active;
}

Ref<CashBackData> CashBackPm::getActiveCashBackData(double cashBackDefinitionId) const
{
    return firstIn(_activeCashBacks, [&](const CashBackData& data) {
        return data.cashBackDefinition && data.cashBackDefinition->id == cashBackDefinitionId;
    });
}

void CashBackPm::activateCashBack(Ref<CashBackData> activeCashBack)
{
    // Raises the mark, so that a late answer to a spin sent before this activation can't remove it
    // from the list again.
    _latestCall = std::max(_latestCall, activeCashBack->callTimes().sent);
    auto definition = activeCashBack->cashBackDefinition;
    auto held = getActiveCashBackData(definition->id);
    if (!held)
        _activeCashBacks->push(activeCashBack);
    // If the cash back was won in a spin, later spins may have added to it before the player gets it.
    else if (!isFromEarlierCall(*activeCashBack, *held))
        _activeCashBacks[_activeCashBacks->indexOf(held)] = activeCashBack;
    // The activation brings its own copy of the definition. It replaces the held one with the same
    // id, so that no cash back is listed twice.
    std::erase_if(_definitions->items(), [&](auto& known) { return known && known->id == definition->id; });
    _definitions->push(definition);
    updated->dispatch();
}

void CashBackPm::onCashBackActivationEnded(double cashBackDefinitionId)
{
    tellServer("onCashBackActivationEnded", cashBackDefinitionId);
}

// Tells the server about cash backs that have ended, because it doesn't pay them otherwise. This must not depend on a
// view.
void CashBackPm::reportExpired()
{
    bool anyEnded = false;
    for (auto& data : presentIn(_activeCashBacks)) {
        // An activation counts as ended from the exact millisecond of its expiration time.
        if (!data->cashBackDefinition || data->expirationTime > GameClock::instance->nowTime())
            continue;
        double id = data->cashBackDefinition->id;
        // An ended activation can stay in the list for a while, so its expiration time marks it as
        // reported. If the same cash back is activated again with a later expiration time, the
        // times differ and the new end is reported too.
        if (_reportedEnds->get(id) == data->expirationTime)
            continue;
        _reportedEnds->set(id, data->expirationTime);
        onCashBackActivationEnded(id);
        anyEnded = true;
    }
    // Dispatched after the loop, so that listeners don't run while the list is being walked, and
    // run once even if several activations have ended.
    if (anyEnded)
        updated->dispatch();
}

void CashBackPm::endActivationNow(double cashBackDefinitionId)
{
    tellServer("endCashBackActivationNow", cashBackDefinitionId);
    if (auto data = getActiveCashBackData(cashBackDefinitionId)) {
        // Lets the held activation expire now and notes this same time as reported. Otherwise
        // reportExpired() would find it ended and tell the server a second time.
        data->expirationTime = GameClock::instance->nowTime();
        _reportedEnds->set(cashBackDefinitionId, data->expirationTime);
    }
    updated->dispatch();
}
