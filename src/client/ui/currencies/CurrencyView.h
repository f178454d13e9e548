#pragma once

#include "runtime/Runtime.h"

class Currency;
class ITextField;
class RaraClip;

// Shows the player's balance of a currency, in a clip with the label "@Init CurrencyView Gems".
class CurrencyView : public Object {
    CLASS()
public:
    // Creates the view for a clip that names a currency. If the currency is unknown, the clip shows "#UnknownCurrency".
    static void initByRaraClip(Ref<RaraClip> clip);
    CurrencyView(Ref<RaraClip> clip, Ref<Currency> currency);
    // Lets test players change their balance of this currency.
    static void askForBalanceOf(Ref<Currency> currency);

    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY double currencyId() const { return _currencyId; }
    PROPERTY Ref<ITextField> balanceLabel() const { return _balanceLabel; }

private:
    void onAddedToStage();
    void onRemovedFromStage();
    void onCurrencyUpdated(Ref<Currency> currency);
    void refresh();
    void askForBalance();

    Ref<RaraClip> _view;
    double _currencyId;
    Ref<ITextField> _balanceLabel, _maxQuantityLabel;
};
