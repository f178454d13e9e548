/*
 * A popup asking for a rating. After it closes, rateClicked tells whether the rate button was
 * used; otherwise it stays false.
 */
#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class SmartButton;

class RateUsPopup : public BaseMessagePopup {
    CLASS()
public:
    RateUsPopup() { _closePopupOnBackButton = true; }
    PROPERTY bool rateClicked() const { return _rateClicked; }

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void answer(bool rates);

    std::vector<Ref<SmartButton>> _buttons;
    bool _rateClicked = false;
};
