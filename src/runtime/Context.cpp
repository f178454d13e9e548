/*
 * Connects objects by reading the marks on the members of their classes, which run() and inject()
 * look up in each object's class. Objects are added first, then build() sets and starts them, and
 * destroy() stops and releases them. A context holds its parent strongly but its children weakly,
 * so it doesn't keep a child alive. Messages climb to the root, which stores one list of handlers
 * per message class for the whole tree; add() and destroy() discard these lists because they
 * change who can handle a message.
 */
#include "runtime/Context.h"

#include "runtime/MessageForAll.h"
#include "runtime/Turn.h"

Context::Context(Ref<Context> parent) : _parent(std::move(parent))
{
    if (_parent)
        _parent->_children.push_back(Ref(this));
}

void Context::add(Ref<Object> bean, Text id)
{
    if (!bean)
        throw NullError("an object for the context");
    _beans.push_back({std::move(bean), std::move(id)});
    root()._handlers.clear();
}

// Visits the members of base classes first, so that a class can use what its base class has prepared.
template <class F> static void eachMember(const Class* of, F&& visit)
{
    if (!of)
        return;
    eachMember(of->base(), visit);
    for (auto& member : of->members())
        visit(member);
}

Value Context::valueFor(const Member& member, Object& bean) const
{
    // A member of type Context gets this context itself, before any search, so it never receives a
    // parent by accident.
    if (member.type->record == &Context::record)
        return Ref(const_cast<Context*>(this));
    for (auto* context = this; context; context = context->_parent.get())
        for (auto& other : context->_beans) {
            // With an argument, the id alone decides; without one, the first object of a fitting
            // type wins. Nearer contexts are searched first, so a child can hide its parent's
            // object.
            bool fits = member.argument.empty() ? member.type->accepts(*other.object) : other.id == member.argument;
            if (fits)
                return other.object;
        }
    if (member.mark == "INJECT_OPTIONAL")
        return nullptr;
    throw Error("the context has no object for " + bean.classOf().name() + "." + member.name);
}

void Context::inject(Object& bean)
{
    eachMember(&bean.classOf(), [&](const Member& member) {
        if (!member.mark.starts_with("INJECT"))
            return;
        bool sender = member.type->kind == Type::Kind::Any;
        member.set(bean, sender ? Value(Function<void(Ref<Object>)>(this, &Context::send)) : valueFor(member, bean));
    });
}

void Context::run(Object& bean, std::string_view mark)
{
    eachMember(&bean.classOf(), [&](const Member& member) {
        if (member.mark == mark)
            member.call(&bean, {});
    });
}

void Context::build()
{
    // Work on a copy, since an ON_INIT function may call add() and so reallocate _beans. Objects
    // added meanwhile aren't in the copy, so this call doesn't inject or start them.
    auto beans = _beans;
    for (auto& bean : beans)
        inject(*bean.object);
    for (auto& bean : beans)
        run(*bean.object, "ON_INIT");
}

void Context::destroy()
{
    auto beans = std::move(_beans);
    _beans.clear();
    _destroyed = true;
    // Must come before _parent is cleared below, because root() follows it to find the stored
    // lists.
    root()._handlers.clear();
    for (auto& bean : beans) {
        try {
            run(*bean.object, "ON_DESTROY");
        } catch (const std::exception& error) {
            reportUncaught(error);
        }
    }
    std::vector<const Object*> owners;
    for (auto& bean : beans) {
        owners.push_back(bean.object.get());
        owners.push_back(bean.object->scriptObject());
    }
    endCallbacks(std::move(owners));
    // Also drops entries of children that no longer exist. The local reference keeps the parent
    // alive during the removal.
    if (auto parent = std::exchange(_parent, nullptr))
        std::erase_if(parent->_children, [this](auto& child) { return !child.get() || child.get() == this; });
}

Ref<Object> Context::get(Text id) const
{
    for (auto& bean : _beans)
        if (bean.id == id)
            return bean.object;
    return _parent ? _parent->get(id) : nullptr;
}

Context& Context::root() { return _parent ? _parent->root() : *this; }

void Context::collectHandlers(Object& message, std::vector<Handler>& found) const
{
    for (auto& bean : _beans)
        eachMember(&bean.object->classOf(), [&](const Member& member) {
            if (!member.mark.starts_with("HANDLES") || !member.type->accepts(message))
                return;
            // INT_MAX puts functions without a number last. Equal numbers keep the order of
            // collection: parents before children, and base class members before those of the
            // derived class.
            int order = member.argument.empty() ? INT_MAX : int(leadingInteger(member.argument));
            found.push_back({this, bean.object.get(), &member, order});
        });
    for (auto& child : _children)
        if (auto context = child.get())
            context->collectHandlers(message, found);
}

void Context::send(Ref<Object> message)
{
    if (_parent) {
        _parent->send(message);
        return;
    }
    auto& handlers = _handlers[&message->classOf()];
    if (!handlers) {
        std::vector<Handler> found;
        collectHandlers(*message, found);
        std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.order < b.order; });
        handlers = std::make_shared<const std::vector<Handler>>(std::move(found));
    }
    // Keep this list alive: a handler may create or destroy a context, which discards the stored lists.
    auto called = handlers;
    Value argument = message;
    bool isForAll = bool(as<MessageForAll>(message));
    for (auto& handler : *called) {
        // An earlier handler in this same list may have destroyed the context and released its
        // objects.
        if (handler.context->_destroyed)
            continue;
        auto call = [&] { handler.operation->call(handler.bean, {&argument, 1}); };
        isForAll ? turn(call) : call();
    }
}
