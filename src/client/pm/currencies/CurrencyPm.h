#pragma once

#include "data/currencies/Currency.h"

class ApplicationLoginResponse;
class ITask;
class ProductOffer;
class RaraClip;

// The currencies of the game, and access to their balances.
class CurrencyPm : public Object {
    CLASS()
public:
    // The program names of currencies.
    static constexpr const char* Coins = "Coins";
    static constexpr const char* Energy = "Energy";
    static constexpr const char* Gems = "Gems";
    static constexpr const char* CoinsFromDollars = "CoinsFromDollars";

    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<CurrencyPm> instance;

    // The currencies that the first login of this run has listed. Never null.
    PROPERTY Ref<List<Ref<Currency>>> currencies() const { return _currencies; }
    // getCurrencyByProgramName() finds a currency by its program name, and getCurrencyById() by its id. They return
    // null if there is none.
    Ref<Currency> getCurrencyByProgramName(Text programName);
    Ref<Currency> getCurrencyById(double currencyId);
    // Returns the player's balance in this currency, or 0 if the currency is unknown.
    double getCurrencyBalance(Text programName);

    // Updates the player's balance in this currency from an answer of the server.
    void update(Ref<Currency> currency);
    // Adds the amount to the player's balance without telling the server. Ignores an unknown currency.
    void incrementBalanceByProgramName(Text programName, double amount);
    // Tells the server to deduct the amount, but doesn't change the balance here. Throws an error if the currency is
    // unknown, or if the amount doesn't fit into 32 bits.
    void deductFromBalance(double amount, Text programName);

    const Ref<Signal<Ref<Currency>>> currencyUpdated = make<Signal<Ref<Currency>>>();
    void notifyCoinsCurrencyUpdated();

    // Returns a task that plays the mini-games which came with a purchase.
    Ref<ITask> createMiniGameTasks(
        Ref<CurrencyPurchaseResponse> response, Ref<ProductOffer> offer, Ref<RaraClip> sourceClip = nullptr);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    void onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response);

    Ref<List<Ref<Currency>>> _currencies = make<List<Ref<Currency>>>();
};
