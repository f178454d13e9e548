#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DoubleUpSpinResponse;
class SmartButton;
class TickupHelper;

// Where the player stakes a win on red or black, as often as it goes well. The win is in the balance already, so
// collecting only closes it.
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
    // From a bet until its card has turned.
    bool _isCardHidden = false;
    Ref<RaraClip> _card;
    Ref<TickupHelper> _winAmount;
    const Ref<List<Ref<SmartButton>>> _buttons = make<List<Ref<SmartButton>>>();
};
