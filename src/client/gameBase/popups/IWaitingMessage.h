#pragma once

#include "runtime/Runtime.h"

// What the player sees while a popup loads.
class IWaitingMessage : public Interface {
    INTERFACE()
    virtual void showMessage() = 0;
    virtual void hideMessage() = 0;
    // Dispatched when the player doesn't want to wait any longer. Null if the message offers no way to cancel.
    PROPERTY virtual Ref<Signal<>> cancelSignal() = 0;
};

class EmptyWaitingMessage : public Object, public virtual IWaitingMessage {
    CLASS()
public:
    void showMessage() override {}
    void hideMessage() override {}
    PROPERTY Ref<Signal<>> cancelSignal() override { return nullptr; }
};
