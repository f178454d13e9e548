#pragma once

#include "gameBase/IRoomContext.h"

// An object in the list of a room's context.
class RoomContextBean : public Object {
    CLASS()
public:
    RoomContextBean(Text orvixBeanId, Ref<Object> instance, Text wiringContextId = nullptr)
        : orvixBeanId(std::move(orvixBeanId)), instance(std::move(instance)),
          wiringContextId(std::move(wiringContextId))
    {
    }
    Text toString() const override;

    // What the list knows it by.
    const Text orvixBeanId;
    const Ref<Object> instance;
    // What INJECT_ID finds it by; null for most.
    const Text wiringContextId;
};

// Lists the objects of a room, in the order in which they start and stop. One of them is the "roomManager".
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

    // A class of the program's or of a script's.
    virtual void addContextClass(Value clazz, Text contextId = nullptr);
    PROPERTY Ref<List<Ref<RoomContextBean>>> beans() const { return _beans; }

protected:
    virtual void createContextBeans() {}

    virtual void addContextInstance(Text id, Ref<Object> instance, Text contextId = nullptr);
    // The first with that id.
    virtual void removeContextInstance(Text id);
    // The new one comes last, and has no context id.
    virtual void replaceContextInstance(Text orvixBeanId, Ref<Object> instance);
    // The first of exactly that class; null when there is none.
    virtual Ref<RoomContextBean> getContextClass(Value clazz);
    virtual Text generateOrvixBeanId(Ref<Object> instance);

    Ref<Room> _room;
    Ref<Context> _contextBuilder;

private:
    void logChange(Text what, Ref<RoomContextBean> bean);

    // A script may keep them from the context; then nothing was injected, and they don't start.
    bool _areBeansHandedOver = false;
    const Ref<List<Ref<RoomContextBean>>> _beans = make<List<Ref<RoomContextBean>>>();
};
