#pragma once

#include "common/gui/SmartButton.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "starpak/ui/RaraClip.h"

// Shows a clip as a popup. The caller creates the clip and fills it. The clip's "closeButton" and the device's Back key
// close the popup.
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

    // Leaves the screen behind the popup as bright as it is. Touches there are still blocked.
    Ref<RaraClipPopup> transparentDimmer()
    {
        popup->putClientProperty("dimmer_alpha", 0);
        return this;
    }
};
