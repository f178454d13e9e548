#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class RaraPak;

// A popup from the room's package of popups, whose pictures are on the GPU only while one of them is there.
class FreeSpinsPopup : public BaseMessagePopup {
    CLASS()
public:
    // At once: when the room is left, its clip would never play to the end.
    void cancel() override;

protected:
    void uploadTpGpu();
    void disposeFromGpu();
    // Null when the room has none.
    virtual Ref<RaraPak> findPopupsRaraPak();
};
