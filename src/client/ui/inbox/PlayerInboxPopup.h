#pragma once

#include "common/tasks/NoOpTask.h"

// The player's messages and gifts. Not built yet: the popup.
class PlayerInboxPopup : public NoOpTask {
    CLASS()
public:
    explicit PlayerInboxPopup(bool /*showSendGiftsTab*/ = false) {}
    virtual void show() { execute(); }
    // The paths of its packages.
    static Ref<List<Text>> getPakUrls() { return make<List<Text>>(); }
};
