#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DevModeKeyboardEventHelper;

// Lets artists try out a clip in the game. The popup shows what they have put into its package. The "refreshButton" and
// the keys R and P load the package again.
class TheTesterPopup : public BaseMessagePopup {
    CLASS()
protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void fill();
    void reload();

    Ref<DevModeKeyboardEventHelper> _keys;
};
