#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Leads the player to a newer version in the store. The popup can't be closed if the server no longer supports the
// installed version. Its art is installed with the program, because it may be needed before anything can be downloaded.
class NewApplicationVersionPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit NewApplicationVersionPopup(bool isVersionSupported);
    // Returns the address of the game's page in the store, or null on platforms without a store.
    static Text getStorePageUrl();

protected:
    void showImpl() override;
    bool ignoreHideAllPopupsRequest() override { return !isVersionSupported; }

private:
    void init();
    static void upgrade();

    const bool isVersionSupported;
};
