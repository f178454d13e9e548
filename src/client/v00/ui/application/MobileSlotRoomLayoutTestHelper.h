#pragma once

#include "v00/ui/application/SlotRoomLayoutTestHelper.h"

class File;
class ILayoutComponent;

// Reads them from a file of the developer's: on the emulator, in the local environment.
class MobileSlotRoomLayoutTestHelper : public Object, public virtual ISlotRoomLayoutTestHelper {
    CLASS()
public:
    ON_INIT void init() { SlotRoomLayoutTestHelper::instance = this; }
    ON_DESTROY void destroy() { SlotRoomLayoutTestHelper::instance = nullptr; }
    Ref<List<Ref<ILayoutComponent>>> readTestComponents() override;

    static Text readString(Ref<File> file, Text defaultValue = nullptr);
    // Of a list of objects in JSON, those that are not switched off.
    static Ref<List<Ref<ILayoutComponent>>> parseTestComponents(Text json);
};
