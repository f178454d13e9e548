#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class RaraPak;

// The base class for popups from the room's "popups" package. The package's pictures are on the GPU only while such a
// popup is open.
class FreeSpinsPopup : public BaseMessagePopup {
    CLASS()
public:
    // Removes the popup at once, without its closing animation, because that would never end once the room is left.
    void cancel() override;

protected:
    void uploadTpGpu();
    void disposeFromGpu();
    // Returns the room's "popups" package, or null if the room has none.
    virtual Ref<RaraPak> findPopupsRaraPak();
};
