#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Where the player gambles a win on the colour of a card.
// Not built yet: the game; it closes at once.
class DoubleUpPopup : public BaseMessagePopup {
    CLASS()
public:
    DoubleUpPopup(int /*roomId*/, double /*winSoFar*/) {}

protected:
    void showImpl() override { closePopup(); }
};
