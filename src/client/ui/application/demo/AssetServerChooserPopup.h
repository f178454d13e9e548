#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;

// Lets a designer enter the server from which art is loaded. If nothing is touched, the popup closes when its clip
// "timer" has finished.
class AssetServerChooserPopup : public BaseMessagePopup {
    CLASS()
public:
    AssetServerChooserPopup() { _shouldClosePopupOnCloseKey = false; }

protected:
    void showImpl() override;
    void popupShown() override;
    void onKeyUp(Ref<KeyEvent> event) override;

private:
    void init();
    void onFieldClicked();
    void saveAndClose();

    Ref<InputTextField> _address;
    Ref<RaraClip> _timer;
    bool _wasFieldClicked = false;
};
