#pragma once

#include "runtime/Runtime.h"

// What all text fields have in common.
class ITextField : public Interface {
    INTERFACE()
    PROPERTY virtual const Text& name() const = 0;
    PROPERTY virtual Text text() const = 0;
    // Null is "".
    PROPERTY virtual void setText(Text text) = 0;
    // After the text has changed.
    PROPERTY virtual Ref<Signal<>> changed() = 0;
};

// Shows what it is given inside of a larger text.
class ITemplateText : public Interface {
    INTERFACE()
    // "WIN {!} COINS"; a text without the marker is shown itself.
    virtual void setTemplateText(Text templateText) = 0;
};
