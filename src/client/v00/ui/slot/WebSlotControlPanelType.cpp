/*
 * Finds a skin by comparing the given name with the lower-case name of each constant.
 */
#include "v00/ui/slot/WebSlotControlPanelType.h"

Ref<WebSlotControlPanelType> WebSlotControlPanelType::fromString(Text name)
{
    for (auto type : constantsOf<WebSlotControlPanelType>())
        if (type->name() == name)
            return type;
    throw Error("Unknown WebSlotControlPanelType " + name);
}
