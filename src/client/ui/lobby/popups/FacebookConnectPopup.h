#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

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

protected:
    void showImpl() override;
    void popupShown() override;

private:
    void init();
    bool offersApple();
    void choose(bool isApple);

    bool _isFacebookChosen = false, _isAppleChosen = false;
};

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

// Offers to try connecting again.
class FacebookConnectFailedPopup : public BaseMessagePopup {
    CLASS()
public:
    FacebookConnectFailedPopup() { _closePopupOnBackButton = true; }
    // Set before it is shown.
    bool connectToAppleMode = false;
    PROPERTY bool connectPressed() const { return _connectPressed; }

protected:
    void showImpl() override;

private:
    void init();
    void retry();

    bool _connectPressed = false;
};
