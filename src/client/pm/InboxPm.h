#pragma once

#include "runtime/Runtime.h"

// The player's messages and gifts.
// Not built yet: the messages and their polling; it stays empty.
class InboxPm : public Object {
    CLASS()
public:
    static inline Ref<InboxPm> instance;

    PROPERTY int messageCount() const { return _messageCount; }
    // Whether one is there that opens the inbox by itself. It does that only once.
    bool hasAutoOpenMessage() { return false; }
    void togglePolling() {}
    void refreshNow() {}

    const Ref<Signal<>> inboxChanged = make<Signal<>>();

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    int _messageCount = 0;
};
