#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Tells the player that connecting has failed, and offers to try again.
class FacebookConnectFailedPopup : public BaseMessagePopup {
    CLASS()
public:
    FacebookConnectFailedPopup() { _closePopupOnBackButton = true; }
    // Whether the player wanted to connect to Apple instead of Facebook. Must be set before the popup is shown.
    bool connectToAppleMode = false;
    PROPERTY bool connectPressed() const { return _connectPressed; }

protected:
    void showImpl() override;

private:
    void init();
    void retry();

    bool _connectPressed = false;
};
