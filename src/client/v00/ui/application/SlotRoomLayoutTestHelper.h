#pragma once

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
