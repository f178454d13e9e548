#pragma once

#include "common/gui/SmartButton.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "starpak/ui/RaraClip.h"

// A clip that its caller has made and filled, as a popup. Its "closeButton" and the device's Back key close it.
class RaraClipPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit RaraClipPopup(Ref<RaraClip> clip)
    {
        popup = clip;
        _closePopupOnBackButton = true;
        if (auto close = clip->fishSmartButton("closeButton"))
            close->clicked()->add(this, [this] { popupCloseRequest(); });
    }

    // What lies behind it is not darkened, and still takes no touches.
    Ref<RaraClipPopup> transparentDimmer()
    {
        popup->putClientProperty("dimmer_alpha", 0);
        return this;
    }
};
