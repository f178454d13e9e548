#pragma once

#include "data/currencies/Currency.h"

class ApplicationLoginResponse;
class ITask;
class ProductOffer;
class RaraClip;

// The currencies of the game, and the way to where each one's balance lives.
class CurrencyPm : public Object {
    CLASS()
public:
    // Program names.
    static constexpr const char* Coins = "Coins";
    static constexpr const char* Energy = "Energy";
    static constexpr const char* Gems = "Gems";
    static constexpr const char* CoinsFromDollars = "CoinsFromDollars";

    // Null outside the main context.
    static inline Ref<CurrencyPm> instance;

    // Those of the run's first login; never null.
    PROPERTY Ref<List<Ref<Currency>>> currencies() const { return _currencies; }
    // Null when there is none.
    Ref<Currency> getCurrencyByProgramName(Text programName);
    Ref<Currency> getCurrencyById(double currencyId);
    // 0 for an unknown one.
    double getCurrencyBalance(Text programName);

    // With a record that the server has sent.
    void update(Ref<Currency> currency);
    // Here only. An unknown currency is passed over.
    void incrementBalanceByProgramName(Text programName, double amount);
    // At the server only. An unknown currency is an error, and so is an amount that does not fit 32 bits.
    void deductFromBalance(double amount, Text programName);

    const Ref<Signal<Ref<Currency>>> currencyUpdated = make<Signal<Ref<Currency>>>();
    void notifyCoinsCurrencyUpdated();

    // Plays the mini-games that have come with a purchase.
    Ref<ITask> createMiniGameTasks(
        Ref<CurrencyPurchaseResponse> response, Ref<ProductOffer> offer, Ref<RaraClip> sourceClip = nullptr);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response);
    void keep(Ref<Currency> currency);

    Ref<List<Ref<Currency>>> _currencies = make<List<Ref<Currency>>>();
};
