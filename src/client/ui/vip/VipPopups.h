#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// What the popups of the VIP programme share: the Back key and their "closeButton" close them.
class VipPopupBase : public BaseMessagePopup {
    CLASS()
public:
    VipPopupBase() { _closePopupOnBackButton = true; }

protected:
    void createClip(Text linkageName);
};

// Where the player stands.
class VipLevelPopup : public VipPopupBase {
    CLASS()
protected:
    void showImpl() override;

private:
    void init();
    void onBenefitsClicked();
};

// Congratulates on a new level.
class VipLevelUpPopup : public VipPopupBase {
    CLASS()
protected:
    void showImpl() override;

private:
    void init();
};

// The levels around the player's, side by side in "column0", "column1" ...
class VipLevelBenefitsPopup : public VipPopupBase {
    CLASS()
protected:
    void showImpl() override;

private:
    void init();
};
