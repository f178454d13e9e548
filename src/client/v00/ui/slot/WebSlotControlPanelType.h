#pragma once

#include "runtime/Enum.h"

// The skin of the control panel on a desktop.
class WebSlotControlPanelType : public Enum {
    CLASS()
public:
    static Constant<WebSlotControlPanelType> Default, Mechanic;

    // The name in lower case, as it appears in the name of the skin's package.
    PROPERTY Text name() const { return Enum::name().toLower(); }
    Text toString() const override { return name(); }
    // Returns the type with this name. Throws an error if the name is unknown.
    static Ref<WebSlotControlPanelType> fromString(Text name);
};
