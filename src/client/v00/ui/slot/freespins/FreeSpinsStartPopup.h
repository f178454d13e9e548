#pragma once

#include "v00/ui/slot/freespins/FreeSpinsPopup.h"

class SimpleButton;
class SmartButton;

// Waits for the player to start the free spins that were won; the text "freeSpinsLabel" of its clip tells how many.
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

    // The art makes it one or the other.
    Ref<SimpleButton> simpleStartButton;
    Ref<SmartButton> smartStartButton;

private:
    void onStartButtonOver();
};
