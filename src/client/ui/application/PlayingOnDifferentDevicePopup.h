#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Tells the player that the account is in use on another device, and leads out of the room.
class PlayingOnDifferentDevicePopup : public BaseMessagePopup {
    CLASS()
public:
    // Unless it is there already.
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
