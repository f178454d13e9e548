#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class CurrencyData;

// Greets the player who has connected, and shows the bonuses for connecting. It doesn't pay them.
class FacebookConnectSucceedPopup : public BaseMessagePopup {
    CLASS()
public:
    // `receivedBonuses` are the bonuses to show, or null.
    explicit FacebookConnectSucceedPopup(Ref<List<Ref<CurrencyData>>> receivedBonuses);
    // Whether the player has connected to Apple instead of Facebook. Must be set before the popup is shown.
    bool connectToAppleMode = false;

protected:
    void showImpl() override;

private:
    void init();

    const Ref<List<Ref<CurrencyData>>> _receivedBonuses;
};
