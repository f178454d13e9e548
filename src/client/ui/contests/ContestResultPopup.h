#pragma once

#include "ui/contests/ContestPopup.h"

class BaseOrvixRPCObject;
class SmartButton;

// Tells the player how a contest has ended. The result is acknowledged once and the prize credited once, however the
// popup is closed. If the popup closes before the player has seen it, neither happens, and the server reports the
// result again.
class ContestResultPopup : public ContestPopup {
    CLASS()
protected:
    // How many milliseconds the popup stays open while its coins fly.
    static constexpr int COINS_FLIGHT = 750;

    // Acknowledges the result, and returns the request that was sent. The server pays the prize when it receives the
    // request.
    virtual Ref<BaseOrvixRPCObject> sendAcknowledgement() = 0;
    // Acknowledges the result and credits the prize, but doesn't change the displayed balance yet. Called when the
    // popup has become visible.
    void creditWin();
    // Credits the prize, and lets its coins fly from the button to the displayed balance.
    void collectFrom(Ref<SmartButton> button);
    void popupHidden() override;

    double _winAmount = 0;

private:
    bool _isCredited = false, _isCollected = false;
};
