#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class CurrencyData;

// Greets the player who has connected, and shows what he got for it. It pays nothing.
class FacebookConnectSucceedPopup : public BaseMessagePopup {
    CLASS()
public:
    // They may be null.
    explicit FacebookConnectSucceedPopup(Ref<List<Ref<CurrencyData>>> receivedBonuses);
    // Set before it is shown.
    bool connectToAppleMode = false;

protected:
    void showImpl() override;

private:
    void init();

    const Ref<List<Ref<CurrencyData>>> _receivedBonuses;
};
