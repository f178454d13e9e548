#pragma once

#include "runtime/Enum.h"

// The skin of the control panel on a desktop.
class WebSlotControlPanelType : public Enum {
    CLASS()
public:
    static Constant<WebSlotControlPanelType> Default, Mechanic;

    // In small letters, as in the name of its package.
    PROPERTY Text name() const { return Enum::name().toLower(); }
    Text toString() const override { return name(); }
    // An unknown name is an error.
    static Ref<WebSlotControlPanelType> fromString(Text name);
};
