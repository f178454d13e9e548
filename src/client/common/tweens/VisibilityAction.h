#pragma once

#include "runtime/Runtime.h"

// Whether an object is shown or hidden.
class VisibilityAction : public Enum {
    CLASS()
public:
    static Constant<VisibilityAction> Show, Hide;

    // Returns the action with this name, or null for null. Throws an error for an unknown name.
    static Ref<VisibilityAction> from(Text name) { return constantNamed<VisibilityAction>(name); }
    static Ref<VisibilityAction> fromBoolean(bool visible) { return visible ? Show : Hide; }

    PROPERTY bool visible() const { return ordinal() == 0; }
    PROPERTY double alpha() const { return visible() ? 1 : 0; }
    PROPERTY Ref<VisibilityAction> opposite() const { return fromBoolean(!visible()); }
    PROPERTY bool oppositeVisible() const { return !visible(); }
    PROPERTY double oppositeAlpha() const { return 1 - alpha(); }
};
