#pragma once

#include "gameBase/IRoomContext.h"

// One of the objects that a game room is made of, with its ids.
class RoomContextBean : public Object {
    CLASS()
public:
    RoomContextBean(Text orvixBeanId, Ref<Object> instance, Text wiringContextId = nullptr)
        : orvixBeanId(std::move(orvixBeanId)), instance(std::move(instance)),
          wiringContextId(std::move(wiringContextId))
    {
    }
    Text toString() const override;

    // The id by which the object can be removed from the room or replaced.
    const Text orvixBeanId;
    const Ref<Object> instance;
    // The id by which other objects of the room refer to this one, with INJECT_ID. Null for most objects.
    const Text wiringContextId;
};

// Lists the objects of a room in the order in which they start and stop. One of them has the id "roomManager".
//
//     void SlotRoomContextFish::createContextBeans()
//     {
//         SlotRoomContextBase::createContextBeans();
//         addContextClass(SlotRoomManagerFish::record().ref(), "roomManager");
//     }
class RoomContextBase : public Object, public virtual IRoomContext {
    CLASS()
public:
    void configureBuilder(Ref<Room> room, Ref<Context> contextBuilder) final;
    void onInit() override;
    void onDestroy() override;

    // Creates an object of this class, and adds it to the room. The class can be the program's own or a script's.
    virtual void addContextClass(Value clazz, Text contextId = nullptr);
    PROPERTY Ref<List<Ref<RoomContextBean>>> beans() const { return _beans; }

protected:
    virtual void createContextBeans() {}
    // Returns the signal that is dispatched when a room of this kind lists its objects. Modules and scripts listen to
    // it to add objects of their own. A restart removes the listeners.
    UNLISTED static Ref<Signal<Ref<RoomContextBase>>> beansSignalOf(const Class& kindOfRoom);

    virtual void addContextInstance(Text id, Ref<Object> instance, Text contextId = nullptr);
    // Removes the first object with this id from the room's list.
    virtual void removeContextInstance(Text id);
    // Replaces the object with this id by another one, which is added at the end of the room's list.
    virtual void replaceContextInstance(Text orvixBeanId, Ref<Object> instance);
    // Returns the room's first object that is exactly of this class, or null.
    virtual Ref<RoomContextBean> getContextClass(Value clazz);
    virtual Text generateOrvixBeanId(Ref<Object> instance);

    Ref<Room> _room;
    Ref<Context> _contextBuilder;

private:
    void logChange(Text what, Ref<RoomContextBean> bean);

    // Whether the objects were given to the room's context. If a script has prevented this, nothing was injected into
    // them, and they don't start.
    bool _areBeansHandedOver = false;
    const Ref<List<Ref<RoomContextBean>>> _beans = make<List<Ref<RoomContextBean>>>();
};
