#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DevModeKeyboardEventHelper;

// Shows whatever artists have put into its package, and fetches that anew at its "refreshButton", R or P.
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
