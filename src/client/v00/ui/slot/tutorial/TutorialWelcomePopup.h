#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ITextField;
class SmartButton;

// Shows a new player the coins to begin with. The top bar shows none until they fly there.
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
