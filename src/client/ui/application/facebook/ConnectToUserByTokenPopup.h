#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;

// Asks for the id that the player's account has in the social network.
class ConnectToUserByTokenPopup : public BaseMessagePopup {
    CLASS()
public:
    ConnectToUserByTokenPopup() { _closePopupOnBackButton = true; }

    bool connectClicked = false;
    Text facebookId;

protected:
    void showImpl() override;
    void popupShown() override;
    void beforeClosePopup() override;

private:
    void init();
    void confirm();

    Ref<InputTextField> _input;
};
