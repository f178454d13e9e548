/*
 * Works out where the balance of a currency is kept, reads or changes it there, and looks up
 * amounts in lists by currency name. Reading and adding have to agree on that place: coins are
 * with the user, energy and gems behind shared script functions, and the rest in the object
 * itself. Hooks can replace several of these steps.
 */
#include "data/currencies/Currency.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/user/Economy.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "starpak/definition/starscript/SharedMap.h"

std::optional<double> Currency::balanceKeptElsewhere(Text programName)
{
    if (programName == "Coins" || programName == "CoinsFromDollars")
        return UserPm::instance->userBalanceModel();
    if (programName == "Energy")
        return SharedMap::getValue("Mirtaz.energy").toNumber();
    if (programName == "Gems")
        return SharedMap::getValue("Mirtaz.gems").toNumber();
    return std::nullopt;
}

double Currency::balance()
{
    if (auto replaced = notifyAspect<"Currency.balance", double>(this))
        return *replaced;
    // A balance of 0 from elsewhere still counts; only a missing value falls back to the field.
    return balanceKeptElsewhere(programName).value_or(thisBalance);
}

void Currency::incrementBalance(double amount)
{
    if (notifyAspect<"Currency.incrementBalance">(this, amount))
        return;
    if (isCoins() || isCoinsFromDollars())
        CoinLedger::credit(amount, {});
    else if (isEnergy())
        SharedMap::invoke("Mirtaz.addToEnergy", arrayOf(amount, nullptr));
    else if (isGems())
        SharedMap::invoke("Mirtaz.addToGems", arrayOf(amount, nullptr));
    else
        thisBalance += amount;
    // Reached only if no hook took over the change above.
    notifyAspect<"Currency.incrementBalance.after">(this, amount);
}

double Currency::dollarValue() const
{
    auto economy = isCoins() ? UserPm::instance->economy() : nullptr;
    // Without an economy, coins also use the rate that was received with the currency.
    return economy ? economy->coinsForOneDollar : _dollarValue;
}

double Currency::convertAmount(double number)
{
    if (auto replaced = notifyAspect<"Currency.convertAmount", double>(this))
        return *replaced;
    return isCoinsFromDollars() ? UserPm::instance->getCoinsForDollars(number) : number;
}

Ref<CurrencyData> CurrencyData::findByProgramName(Ref<List<Ref<CurrencyData>>> list, Text programName)
{
    // Lower-casing both names lets "coins" match "Coins"; null is passed through unchanged.
    auto lowerCased = [](const Text& text) { return text.isNull() ? text : text.toLower(); };
    return firstIn(list, [&](auto& data) { return lowerCased(data.programName) == lowerCased(programName); });
}

double CurrencyData::getAmountByProgramName(Ref<List<Ref<CurrencyData>>> list, Text programName)
{
    auto data = findByProgramName(list, programName);
    return data ? data->amount : 0;
}
