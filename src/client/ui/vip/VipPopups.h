#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Base class of the VIP popups. The Back key and their "closeButton" close them.
class VipPopupBase : public BaseMessagePopup {
    CLASS()
public:
    VipPopupBase() { _closePopupOnBackButton = true; }

protected:
    void createClip(Text linkageName);
};

// Shows the player's VIP status.
class VipLevelPopup : public VipPopupBase {
    CLASS()
protected:
    void showImpl() override;

private:
    void init();
    void onBenefitsClicked();
};

// Congratulates the player on a new VIP level.
class VipLevelUpPopup : public VipPopupBase {
    CLASS()
protected:
    void showImpl() override;

private:
    void init();
};

// Compares the benefits of the VIP levels around the player's own, side by side in "column0", "column1" ...
class VipLevelBenefitsPopup : public VipPopupBase {
    CLASS()
protected:
    void showImpl() override;

private:
    void init();
};
