#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DevModeKeyboardEventHelper;

// Shows whatever artists have put into its package. The "refreshButton" and the keys R and P load the package again.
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
