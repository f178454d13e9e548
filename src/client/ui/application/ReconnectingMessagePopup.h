#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Tells the player that the response to a spin is late. The game stays visible behind the popup.
class ReconnectingMessagePopup : public BaseMessagePopup {
    CLASS()
public:
    // Shows the popup, unless it is already open or the player is being asked whether to try again.
    static void showSharedInstance();
    static void closeSharedInstance();

    ReconnectingMessagePopup();

protected:
    bool shouldInstallDimmer() override { return false; }
    void popupHidden() override;

private:
    static inline Ref<ReconnectingMessagePopup> _sharedInstance;
};
