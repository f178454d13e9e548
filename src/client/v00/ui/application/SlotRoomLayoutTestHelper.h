#pragma once

class ILayoutComponent;

// Adds coloured rectangles to the layout of a slot room, which show a developer where components would be docked.
class ISlotRoomLayoutTestHelper : public Interface {
    INTERFACE()
    virtual Ref<List<Ref<ILayoutComponent>>> readTestComponents() = 0;
};

// Gives access to the object that adds coloured rectangles to a room's layout for developers. It is null if the
// platform has none.
class SlotRoomLayoutTestHelper : public Object {
    CLASS()
public:
    static inline Ref<ISlotRoomLayoutTestHelper> instance;
    static Ref<ISlotRoomLayoutTestHelper> getInstance() { return instance; }
};

// The test helper on the web. It adds no rectangles to the layout, because there is no file that describes them.
class WebSlotRoomLayoutTestHelper : public Object, public virtual ISlotRoomLayoutTestHelper {
    CLASS()
public:
    ON_INIT void init() { SlotRoomLayoutTestHelper::instance = this; }
    Ref<List<Ref<ILayoutComponent>>> readTestComponents() override { return make<List<Ref<ILayoutComponent>>>(); }
};
