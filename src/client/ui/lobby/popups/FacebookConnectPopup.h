#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class RaraClip;
class CurrencyData;

// Invites the player to connect the game to the social network, or to sign in with the account of his phone. It only
// notes what he chooses.
class FacebookConnectPopup : public BaseMessagePopup {
    CLASS()
public:
    // Whether it was shown long enough ago.
    static bool shouldDisplayPopupNow();
    static bool isForcedToSeePopup();

    FacebookConnectPopup() { _closePopupOnBackButton = true; }
    PROPERTY bool connectToFacebookSelected() const { return _isFacebookChosen; }
    PROPERTY bool connectToAppleSelected() const { return _isAppleChosen; }

    // Shows how many coins and other currencies the player gets for connecting.
    UNLISTED static void showBonuses(
        const Ref<RaraClip>& popup, Text coinsLabel, const Ref<List<Ref<CurrencyData>>>& bonuses);

protected:
    void showImpl() override;
    void popupShown() override;

private:
    void init();
    bool offersApple();
    void choose(bool isApple);

    bool _isFacebookChosen = false, _isAppleChosen = false;
};
