#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DoubleUpSpinResponse;
class SmartButton;
class TickupHelper;

// Lets the player bet the win on red or black, again and again until the guess is wrong. The win is already in the
// balance, so collecting it only closes the popup.
class DoubleUpPopup : public BaseMessagePopup {
    CLASS()
public:
    DoubleUpPopup(int roomId, double winSoFar);
    bool closePopupOnBackButton() const override { return !_isCardHidden; }

protected:
    void showImpl() override;
    bool shouldClosePopupOnCloseKey() override { return !_isCardHidden; }
    void popupHidden() override;

private:
    void init();
    void offerRound();
    void bet(bool onRed);
    void onResponse(Ref<DoubleUpSpinResponse> response);
    void onCardTurned();
    void setButtonsEnabled(bool enabled);
    void tellRoom();

    const int _roomId;
    double _winSoFar;
    bool _betOnRed = false;
    // True after a bet until its card is turned over.
    bool _isCardHidden = false;
    Ref<RaraClip> _card;
    Ref<TickupHelper> _winAmount;
    const Ref<List<Ref<SmartButton>>> _buttons = make<List<Ref<SmartButton>>>();
};
