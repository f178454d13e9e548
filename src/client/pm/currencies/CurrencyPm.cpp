/*
 * Holds the currencies from the login response and serves lookups, balance reads and balance
 * changes on them. A server update goes to the coin ledger, to SharedMap or into the list,
 * depending on the kind of currency, and is then announced through currencyUpdated. The public
 * methods defined here first offer the call to a notifyAspect hook, which can answer in their
 * place. init() has to run before the login response arrives, or the list stays empty.
 */
#include "pm/currencies/CurrencyPm.h"

#include "GameSignals.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "pm/CoinLedger.h"
#include "pm/KeyedCollection.h"
#include "pm/UserPm.h"
#include "pm/buddy/MirtazBalances.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/currencies/CurrencyView.h"
#include "ui/minigame/MiniGameTaskFactory.h"

void CurrencyPm::init()
{
    GameSignals::instance->applicationLoginResponseArrived->addOnce(
        this, &CurrencyPm::onApplicationLoginResponseArrived);
    ViewInitRequestCommand::register_("CurrencyView", &CurrencyView::initByRaraClip);
    instance = this;
}

void CurrencyPm::onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response)
{
    // A response without currencies keeps the empty starting list, so the searches need no null
    // check.
    if (response->currencies)
        _currencies = response->currencies;
}

Ref<Currency> CurrencyPm::getCurrencyByProgramName(Text programName)
{
    // The optional tells whether a hook has answered. A hook can answer null, and that null is
    // then returned without a search.
    if (auto replaced = notifyAspect<"CurrencyPm.getCurrencyByProgramName", Ref<Currency>>(programName))
        return *replaced;
    return firstIn(_currencies, [&](const Currency& currency) { return currency.programName == programName; });
}

Ref<Currency> CurrencyPm::getCurrencyById(double currencyId)
{
    if (auto replaced = notifyAspect<"CurrencyPm.getCurrencyById", Ref<Currency>>(currencyId))
        return *replaced;
    return firstIn(_currencies, [&](const Currency& currency) { return currency.id == currencyId; });
}

double CurrencyPm::getCurrencyBalance(Text programName)
{
    if (auto replaced = notifyAspect<"CurrencyPm.getCurrencyBalance", double>(programName))
        return *replaced;
    // This comes before the list, because the list entry needn't hold the current amount. A
    // balance of 0 found here is also an answer and doesn't fall through to the list.
    if (auto elsewhere = Currency::balanceKeptElsewhere(programName))
        return *elsewhere;
    auto currency = getCurrencyByProgramName(programName);
    return currency ? currency->balance() : 0;
}

void CurrencyPm::update(Ref<Currency> currency)
{
    if (notifyAspect<"CurrencyPm.update">(currency))
        return;
    // The first four kinds don't touch _currencies, so their list entry stays as it was. Dollars
    // are converted to coins first, because both coin kinds feed the same ledger.
    if (currency->isCoins())
        CoinLedger::takeBalance(currency->thisBalance, currency);
    else if (currency->isEnergy())
        SharedMap::setValue("Mirtaz.energy", energyAfter(currency->thisBalance, currency));
    else if (currency->isGems())
        SharedMap::setValue("Mirtaz.gems", gemsAfter(currency->thisBalance, currency));
    else if (currency->isCoinsFromDollars())
        CoinLedger::takeBalance(UserPm::instance->getCoinsForDollars(currency->thisBalance), currency);
    else
        replaceOrAppend(_currencies, currency, &Currency::id);
    // Listeners get the object that was passed in, after the new balance has been stored, so they
    // can read it at once.
    currencyUpdated->dispatch(currency);
}

void CurrencyPm::incrementBalanceByProgramName(Text programName, double amount)
{
    if (notifyAspect<"CurrencyPm.incrementBalanceByProgramName">(programName, amount))
        return;
    if (auto currency = getCurrencyByProgramName(programName)) {
        currency->incrementBalance(amount);
        currencyUpdated->dispatch(currency);
    }
    // This hook also runs if the currency is unknown and nothing was added.
    notifyAspect<"CurrencyPm.incrementBalanceByProgramName.after">(programName, amount);
}

void CurrencyPm::deductFromBalance(double amount, Text programName)
{
    // The fraction is dropped before the range check, so 12.9 is deducted as 12, while 3000000000
    // throws. NaN throws too, since it is unequal to itself.
    amount = std::trunc(amount);
    if (amount != toInt32(amount))
        throw RangeError("Too much " + programName + " to deduct at once: " + amount);
    // The hook gets the truncated amount, and it runs before the lookup, so it can handle a
    // currency that isn't in the list.
    if (notifyAspect<"CurrencyPm.deductFromBalance">(programName, amount))
        return;
    auto currency = getCurrencyByProgramName(programName);
    if (!currency)
        throw Error("There is no currency '" + programName + "' to deduct from");
    auto request = make<GenericData>()->add("currencyId", currency->id)->add("amount", toInt32(amount));
    auto call = make<OrvixRPC>("currencyFacade", "deductFromBalance", request);
    // The caller can have reduced the displayed balance already, so the server must be asked for the right one.
    if (currency->isCoins() || currency->isCoinsFromDollars())
        call->addCallback({this, [] { CoinLedger::askServer(); }});
    call->call();
    // This runs once the request has been handed over and doesn't wait for the server's answer.
    notifyAspect<"CurrencyPm.deductFromBalance.after">(programName, amount);
}

void CurrencyPm::notifyCoinsCurrencyUpdated()
{
    if (notifyAspect<"CurrencyPm.notifyCoinsCurrencyUpdated">())
        return;
    // No balance changes here. Listeners are only prompted to read the coins again.
    if (auto coins = getCurrencyByProgramName(Coins))
        currencyUpdated->dispatch(coins);
}

Ref<ITask> CurrencyPm::createMiniGameTasks(
    Ref<CurrencyPurchaseResponse> response, Ref<ProductOffer> offer, Ref<RaraClip> sourceClip)
{
    // Hooks are matched by this text, which differs from the method's name, so renaming one
    // doesn't require renaming the other.
    if (auto replaced = notifyAspect<"CurrencyPm.playMiniGames", Ref<ITask>>(response, offer))
        return *replaced;
    // The sequence is returned without being started. If there are no mini-games in the list, it
    // is empty, not null.
    auto tasks = make<TaskSequence>();
    // An error in one mini-game must not prevent the others.
    for (auto& miniGame : presentIn(response->miniGames))
        turn([&] {
            tasks->appendTask(MiniGameTaskFactory::createMiniGamePopupOrTask("CurrencyPm", miniGame, sourceClip));
        });
    return notifyAspect<"CurrencyPm.playMiniGames.after", Ref<ITask>>(response, offer, tasks).value_or(tasks);
}
