#pragma once

#include "runtime/Runtime.h"

// The common interface of all text fields.
class ITextField : public Interface {
    INTERFACE()
    PROPERTY virtual const Text& name() const = 0;
    PROPERTY virtual Text text() const = 0;
    // Sets the text. Null sets an empty text.
    PROPERTY virtual void setText(Text text) = 0;
    // Dispatched when the text has changed.
    PROPERTY virtual Ref<Signal<>> changed() = 0;
};

// A text field that can insert its texts into a template.
class ITemplateText : public Interface {
    INTERFACE()
    // Sets a template such as "WIN {!} COINS". A template without the marker "{!}" is shown as the text.
    virtual void setTemplateText(Text templateText) = 0;
};
