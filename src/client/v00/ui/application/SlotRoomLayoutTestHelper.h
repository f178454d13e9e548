#pragma once

#include "runtime/Runtime.h"

class File;
class ILayoutComponent;

// Gives coloured rectangles to the layout of a slot room, to show a developer where components would dock.
class ISlotRoomLayoutTestHelper : public Interface {
    INTERFACE()
    virtual Ref<List<Ref<ILayoutComponent>>> readTestComponents() = 0;
};

class SlotRoomLayoutTestHelper : public Object {
    CLASS()
public:
    static inline Ref<ISlotRoomLayoutTestHelper> instance;
    static Ref<ISlotRoomLayoutTestHelper> getInstance() { return instance; }
};

// Has none.
class WebSlotRoomLayoutTestHelper : public Object, public virtual ISlotRoomLayoutTestHelper {
    CLASS()
public:
    ON_INIT void init() { SlotRoomLayoutTestHelper::instance = this; }
    Ref<List<Ref<ILayoutComponent>>> readTestComponents() override;
};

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
