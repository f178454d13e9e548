#pragma once

#include "ui/contests/ContestPopup.h"

class BaseOrvixRPCObject;
class SmartButton;

// Tells the player how a contest has ended. The server hears that once, and the prize is credited once, whichever way
// the popup is left. One that goes before it was seen does neither: the server reports the result again.
class ContestResultPopup : public ContestPopup {
    CLASS()
protected:
    ContestResultPopup();

    // For so many milliseconds the popup stays when its coins fly.
    static constexpr int COINS_FLIGHT = 750;

    // Returns the request that was sent. The server pays when it gets it.
    virtual Ref<BaseOrvixRPCObject> sendAcknowledgement() = 0;
    // Called once the popup is seen: acknowledges the result, and credits the prize without showing it yet.
    void creditWin();
    // Credits it, and lets its coins fly to the balance that is shown.
    void collectFrom(Ref<SmartButton> button);
    void popupHidden() override;

    double _winAmount = 0;

private:
    bool _isCredited = false, _isCollected = false;
};
