#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "runtime/Optional.h"

class MiniGameData;

// Something with which the player can pay. Only some currencies keep their balance in this object: coins belong to the
// player's account, and energy and gems to the buddy team.
class Currency : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name, programName;
    RECEIVED_AS("dollarValue") double _dollarValue = 0;
    // The balance that the server has sent. It is only up to date for currencies that keep their balance in this
    // object.
    RECEIVED_AS("balance") double thisBalance = 0;
    RECEIVED double maxQuantity = 0;

    bool isCoins() const { return programName == "Coins"; }
    bool isEnergy() const { return programName == "Energy"; }
    bool isGems() const { return programName == "Gems"; }
    // Whether this is the currency whose prices are in dollars, although the player pays in coins.
    bool isCoinsFromDollars() const { return programName == "CoinsFromDollars"; }

    PROPERTY double balance();
    // Returns the balance of coins, energy or gems, which other objects keep. Returns nothing for other currencies.
    static std::optional<double> balanceKeptElsewhere(Text programName);
    void incrementBalance(double amount);
    PROPERTY double dollarValue() const;
    // Converts a price into the amount that the player sees.
    double convertAmount(double number);
};

class CurrencyData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text programName;
    RECEIVED double amount = 0;

    // These functions find a currency in the list by its name, in upper or lower case. If it isn't there, they return
    // null and 0.
    static Ref<CurrencyData> findByProgramName(Ref<List<Ref<CurrencyData>>> list, Text programName);
    static double getAmountByProgramName(Ref<List<Ref<CurrencyData>>> list, Text programName);
};

class CurrencyPurchaseResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The currency with its balance after the purchase.
    RECEIVED Ref<Currency> currency;
    RECEIVED Ref<List<Ref<MiniGameData>>> miniGames;
    RECEIVED bool succeed = false;
};
