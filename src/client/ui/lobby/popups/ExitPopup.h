#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Asks whether the player wants to leave the game.
class ExitPopup : public BaseMessagePopup {
    CLASS()
public:
    ExitPopup() { _closePopupOnBackButton = true; }

protected:
    void showImpl() override;

private:
    void init();
};
