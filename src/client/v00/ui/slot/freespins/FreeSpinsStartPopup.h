#pragma once

#include "v00/ui/slot/freespins/FreeSpinsPopup.h"

class SimpleButton;
class SmartButton;

// Shows how many free spins the player has won, in the clip's "freeSpinsLabel", and waits until the player starts them.
class FreeSpinsStartPopup : public FreeSpinsPopup {
    CLASS()
public:
    FreeSpinsStartPopup();
    void popupCloseRequest(Function<void()> closeComplete = nullptr, Function<void()> beforeClosing = nullptr) override;

protected:
    void popupShown() override;
    void beforeClosePopup() override;
    void popupHidden() override;
    void onKeyUp(Ref<KeyEvent> event) override;
    virtual void onStartButtonClick();
    virtual bool isSpaceKeyAsStartButton();

    // The button that starts the free spins. The clip has one of these two, and the other is null.
    Ref<SimpleButton> simpleStartButton;
    Ref<SmartButton> smartStartButton;

private:
    void onStartButtonOver();
};
