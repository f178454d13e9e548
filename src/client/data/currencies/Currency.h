#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "runtime/Optional.h"

class MiniGameData;

// Something that the player pays with. Its program name says where its balance lives: coins in the player's model,
// energy and gems with the buddy team behind the shared map, all others here.
class Currency : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name, programName;
    RECEIVED_AS("dollarValue") double _dollarValue = 0;
    // As it was sent, wherever the balance lives.
    RECEIVED_AS("balance") double thisBalance = 0;
    RECEIVED double maxQuantity = 0;

    bool isCoins() const { return programName == "Coins"; }
    bool isEnergy() const { return programName == "Energy"; }
    bool isGems() const { return programName == "Gems"; }
    // Priced in dollars, paid in coins.
    bool isCoinsFromDollars() const { return programName == "CoinsFromDollars"; }

    PROPERTY double balance();
    // Nothing for a currency whose record holds its balance.
    static std::optional<double> balanceKeptElsewhere(Text programName);
    void incrementBalance(double amount);
    PROPERTY double dollarValue() const;
    // What the player is shown for a price in it.
    double convertAmount(double number);
};

// An amount of a currency.
class CurrencyData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text programName;
    RECEIVED double amount = 0;

    // In any letter case. Null, and 0, when there is none.
    static Ref<CurrencyData> findByProgramName(Ref<List<Ref<CurrencyData>>> list, Text programName);
    static double getAmountByProgramName(Ref<List<Ref<CurrencyData>>> list, Text programName);
};

class CurrencyPurchaseResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // After the purchase.
    RECEIVED Ref<Currency> currency;
    RECEIVED Ref<List<Ref<MiniGameData>>> miniGames;
    RECEIVED bool succeed = false;
};
