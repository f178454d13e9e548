#pragma once

#include "runtime/Class.h"

// A group of objects that find each other by type and exchange messages. There is one for the application, and below it
// one for the room that is open. Marks in the classes of the objects say which members are set and which functions are
// called:
//
//     INJECT Ref<UserPm> userPm;                  // by class or interface; from the parent if not here
//     INJECT_ID("roomManager") Ref<Object> room;  // by the id under which it was added
//     INJECT_OPTIONAL Ref<IBonusGame> bonusGame;  // null when there is none
//     INJECT Function<void(Ref<Object>)> send;    // sends a message to all objects
//     ON_INIT void start();                       // once everything is injected
//     ON_DESTROY void stop();
//     HANDLES void onSpin(Ref<SpinMessage> spin); // gets every message of this type
class Context : public Object {
    CLASS()
public:
    explicit Context(Ref<Context> parent = nullptr);

    // Adds an object to the context. If several objects have the same type or id, the first one is injected.
    void add(Ref<Object> bean, Text id = nullptr);
    // Sets the INJECT members of all objects, then calls their ON_INIT functions. Both happen in the order in which the
    // objects were added.
    void build();
    // Calls the ON_DESTROY functions of all objects in the order in which the objects were added, ends their callbacks
    // and releases them. If one function fails, the others are still called.
    void destroy();

    Ref<Object> get(Text id) const;
    // Returns the first object of this class or interface in this context, or else in its parent. Returns null if there
    // is none.
    template <class T> Ref<T> find() const;

    // Calls the HANDLES functions for this type of message in this context, its parent and its children, in the order
    // of HANDLES_IN_ORDER. Functions without a number are called last.
    void send(Ref<Object> message);

private:
    struct Bean {
        Ref<Object> object;
        Text id;
    };
    struct Handler {
        const Context* context;
        Object* bean;
        const Member* operation;
        int order;
    };

    void inject(Object& bean);
    Value valueFor(const Member& member, Object& bean) const;
    static void run(Object& bean, std::string_view mark);
    Context& root();
    void collectHandlers(Object& message, std::vector<Handler>& found) const;

    Ref<Context> _parent;
    std::vector<Weak<Context>> _children;
    std::vector<Bean> _beans;
    bool _destroyed = false;
    // The functions that handle a message, by the class of the message. Emptied when an object is added or removed.
    std::unordered_map<const Class*, std::shared_ptr<const std::vector<Handler>>> _handlers;
};

template <class T> Ref<T> Context::find() const
{
    for (auto& bean : _beans)
        if (auto found = as<T>(bean.object))
            return found;
    return _parent ? _parent->find<T>() : nullptr;
}
