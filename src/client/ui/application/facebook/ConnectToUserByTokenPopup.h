#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;

// Lets the player enter the id of their Facebook account.
class ConnectToUserByTokenPopup : public BaseMessagePopup {
    CLASS()
public:
    ConnectToUserByTokenPopup() { _closePopupOnBackButton = true; }

    // Returns the URL of the package with this name, from the application packages of the active edition.
    UNLISTED static Text packageOf(const char* name);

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
