#pragma once

#include "v00/ui/application/SlotRoomLayoutTestHelper.h"

class File;
class ILayoutComponent;

// Reads from a file on the developer's computer which coloured rectangles to add to a room's layout as a test. Works
// only in the emulator and the local environment.
class MobileSlotRoomLayoutTestHelper : public Object, public virtual ISlotRoomLayoutTestHelper {
    CLASS()
public:
    ON_INIT void init() { SlotRoomLayoutTestHelper::instance = this; }
    ON_DESTROY void destroy() { SlotRoomLayoutTestHelper::instance = nullptr; }
    Ref<List<Ref<ILayoutComponent>>> readTestComponents() override;

    static Text readString(Ref<File> file, Text defaultValue = nullptr);
    // Returns the test components that a JSON list describes. Those with "enabled": false are left out.
    static Ref<List<Ref<ILayoutComponent>>> parseTestComponents(Text json);
};
