#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Tells the player that the answer to a spin is late. The game behind it stays in sight.
class ReconnectingMessagePopup : public BaseMessagePopup {
    CLASS()
public:
    // Unless it is there already, or the player is asked to try again.
    static void showSharedInstance();
    static void closeSharedInstance();

    ReconnectingMessagePopup();

protected:
    bool shouldInstallDimmer() override { return false; }
    void popupHidden() override;

private:
    static inline Ref<ReconnectingMessagePopup> _sharedInstance;
};
