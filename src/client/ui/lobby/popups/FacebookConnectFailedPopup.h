#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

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
