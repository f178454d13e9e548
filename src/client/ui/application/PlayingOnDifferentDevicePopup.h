#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Tells the player that the account is in use on another device, then returns to the lobby.
class PlayingOnDifferentDevicePopup : public BaseMessagePopup {
    CLASS()
public:
    // Shows the popup, unless it is already open.
    static void showSharedInstance();
    static void closeSharedInstance();

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void onCompleted();

    static inline Ref<PlayingOnDifferentDevicePopup> _sharedInstance;
};
