#pragma once

#include "runtime/Runtime.h"

// What the player sees while a popup loads.
class IWaitingMessage : public Interface {
    INTERFACE()
    virtual void showMessage() = 0;
    virtual void hideMessage() = 0;
    // When the player does not want to wait any longer. Null when there is no way to say so.
    PROPERTY virtual Ref<Signal<>> cancelSignal() = 0;
};

class EmptyWaitingMessage : public Object, public virtual IWaitingMessage {
    CLASS()
public:
    void showMessage() override {}
    void hideMessage() override {}
    PROPERTY Ref<Signal<>> cancelSignal() override { return nullptr; }
};
