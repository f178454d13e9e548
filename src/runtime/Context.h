#pragma once

#include "runtime/Class.h"

// Objects that know each other by type and talk in messages: the application's, and below it those of the
// room that is open. A member is filled, and an operation called, by the mark before it:
//
//     INJECT Ref<UserPm> userPm;                  // by class or interface; from the parent if not here
//     INJECT_ID("roomManager") Ref<Object> room;  // by the id under which it was added
//     INJECT_OPTIONAL Ref<IBonusGame> bonusGame;  // null when there is none
//     INJECT Function<void(Ref<Object>)> send;    // sends a message to all
//     ON_INIT void start();                       // once everything is injected
//     ON_DESTROY void stop();
//     HANDLES void onSpin(Ref<SpinMessage> spin); // gets every message that is one of those
class Context : public Object {
    CLASS()
public:
    explicit Context(Ref<Context> parent = nullptr);

    // A ready object. Of two with one type, or one id, the first is injected.
    void add(Ref<Object> bean, Text id = nullptr);
    // Injects all, then starts all, both in the order in which they were added.
    void build();
    // Stops all, in the same order, ends their callbacks and lets go of them. Each is stopped though another fails.
    void destroy();

    Ref<Object> get(Text id) const;
    // The first of a class or interface, here or in the parent; null when there is none.
    template <class T> Ref<T> find() const;

    // Reaches the handlers of this context, its parent and its children: by their numbers, those without
    // one last.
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
    // By the class of the message; emptied when an object comes or goes.
    std::unordered_map<const Class*, std::shared_ptr<const std::vector<Handler>>> _handlers;
};

template <class T> Ref<T> Context::find() const
{
    for (auto& bean : _beans)
        if (auto found = as<T>(bean.object))
            return found;
    return _parent ? _parent->find<T>() : nullptr;
}
