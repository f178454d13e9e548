#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Leads the player to a newer version in the store. One whose version the server refuses can't close it. Its art is
// installed with the program: it is needed before anything can be downloaded.
class NewApplicationVersionPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit NewApplicationVersionPopup(bool isVersionSupported);
    // Null where there is no store.
    static Text getStorePageUrl();

protected:
    void showImpl() override;
    bool ignoreHideAllPopupsRequest() override { return !isVersionSupported; }

private:
    void init();
    static void upgrade();

    const bool isVersionSupported;
};
