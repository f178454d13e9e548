#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;

// Lets a designer say where the art comes from. Left alone it closes when its clip "timer" has run out.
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
