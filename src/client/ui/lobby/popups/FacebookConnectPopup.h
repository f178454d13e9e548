#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class RaraClip;
class CurrencyData;

// Invites the player to connect the game to Facebook, or to sign in with Apple. It only remembers the choice; the
// caller has to connect.
class FacebookConnectPopup : public BaseMessagePopup {
    CLASS()
public:
    // Returns whether enough time has passed since the popup was last shown.
    static bool shouldDisplayPopupNow();
    static bool isForcedToSeePopup();

    FacebookConnectPopup() { _closePopupOnBackButton = true; }
    PROPERTY bool connectToFacebookSelected() const { return _isFacebookChosen; }
    PROPERTY bool connectToAppleSelected() const { return _isAppleChosen; }

    // Shows how many coins and other currencies the player gets for connecting. Hides coinsLabel if there are no coins.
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
