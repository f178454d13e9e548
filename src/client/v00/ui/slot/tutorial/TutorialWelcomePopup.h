#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ITextField;
class SmartButton;

// Welcomes a new player with the first coins. The top bar shows a balance of 0 until the coins have flown there.
class TutorialWelcomePopup : public BaseMessagePopup {
    CLASS()
public:
    TutorialWelcomePopup();

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void popupShown() override;
    void popupHidden() override;

private:
    void init();
    void onPlayClicked();

    Ref<SmartButton> playButton;
    Ref<ITextField> welcomeBonusLabel;
    unsigned _closeTimeout = 0;
};
