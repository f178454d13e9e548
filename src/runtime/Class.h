#pragma once

#include "runtime/Map.h"

#include <functional>

// ---- The marks -----------------------------------------------------------------------------------
// The macros below are marks that headers put before classes and members. The build reads them (tools/classes.py) and
// writes a record of each class, in which members can be found by name. Nothing else is needed to describe a class.

// Must be the first line of every class. It can have these options:
// - CLASS(scriptable) lets scripts extend the class.
// - CLASS(scriptable except f g) also does, but scripts can't override the functions f() and g().
// - CLASS(in events) puts the class into the package "events" below the package of its folder.
#define CLASS(...)                                                                                                     \
public:                                                                                                                \
    static const Class& record();                                                                                      \
    const Class& classOf() const override;                                                                             \
    Object* object() const override { return Object::object(); }                                                       \
    void visitReferences(ReferenceVisitor&) override;                                                                  \
                                                                                                                       \
private:                                                                                                               \
    static void describe(Class&);

// Must be the first line of every interface.
#define INTERFACE(...)                                                                                                 \
public:                                                                                                                \
    static const Class& record();                                                                                      \
                                                                                                                       \
private:                                                                                                               \
    static void describe(Class&);                                                                                      \
                                                                                                                       \
public:

// Marks a getter x() and a setter setX(). Scripts, tweens and art use them as the property "x".
#define PROPERTY
// Marks a property whose name for scripts, tweens and art differs from its name in C++. Can also mark a field.
#define PROPERTY_AS(name)
// Hides a member from scripts and all others that find members by name. Needed, for example, if another function has
// the same name.
#define UNLISTED
// Marks a field in which the cycle collector (see Lives.h) can't find references, such as a thread. The field must not
// hold anything that refers back to the object.
#define UNSEEN
// These macros mark the fields of objects that are exchanged with the server: read from its responses, written into
// requests, or both. The key is the field's name, or the given one (see rpc/serialization/BaseOrvixRPCObject.h).
#define RECEIVED
#define RECEIVED_AS(key)
#define SENT
#define SENT_AS(key)
#define WIRE
#define WIRE_AS(key)
// These macros mark members of an object that belongs to a context (see Context.h).
#define INJECT
#define INJECT_OPTIONAL
#define INJECT_ID(id)
#define ON_INIT
#define ON_DESTROY
#define HANDLES
#define HANDLES_IN_ORDER(number)

// ---- The records ------------------------------------------------------------------------------------

// Describes the type of a member, for code that reads and writes the member by name.
struct Type {
    enum class Kind { Boolean, Integer, Real, Text, Object, List, Map, Any };
    Kind kind = Kind::Any;
    // Returns true if a Ref of this type can hold the object.
    bool (*accepts)(Object&) = nullptr;
    // Returns the record of the class or interface to which a Ref of this type refers. Null if there is none.
    const Class& (*record)() = nullptr;
    // Creates an empty list or map of this type. `element` is the type of its elements or values.
    Ref<Object> (*make)() = nullptr;
    const Type* element = nullptr;
};

// Describes a field, a property or a function of a class.
struct Member {
    enum class Kind { Field, Property, Operation };

    const char* name = nullptr;
    Kind kind = Kind::Field;
    bool isStatic = false;
    // The type of the field or property. For a function with a single parameter, this is the type of that parameter.
    const Type* type = nullptr;
    // `pointer` points to the field, the getter or the function, and `setter` to the setter. They are stored as
    // pointers to members of Object, so that all members of the same type can share the functions below.
    const void* pointer = nullptr;
    const void* setter = nullptr;
    // These functions read and write the member of an object. Null if the member can't be read or written. For a
    // function, `reader` returns a Callable that calls it on the object.
    Value (*reader)(const Member&, Object*) = nullptr;
    void (*writer)(const Member&, Object*, const Value&) = nullptr;
    // Calls the member, if it is a function. Null if values can't be converted to its parameters.
    Value (*caller)(const Member&, Object*, Values) = nullptr;
    int parameterCount = 0;
    // The size of the pointer to the function, in bytes.
    size_t pointerSize = 0;
    // The mark before the member in the header, such as INJECT_ID, and the argument of the mark. Both can be "".
    std::string_view mark{};
    std::string_view argument{};

    Value get(Object& object) const;
    void set(Object& object, const Value& value) const;
    Value call(Object* object, Values arguments) const { return caller(*this, object, arguments); }
};

// Describes a class at run time. This description, the record of the class, is created when it is first needed.
class Class final : public Object {
public:
    struct Parts {
        const char* package;
        const char* name;
        const Class& (*base)();
        std::vector<const Class& (*)()> interfaces;
        void (*describe)(Class&);
    };
    explicit Class(const Parts& parts);

    // Returns a name such as "com.orvanta.client.common.tasks.AbstractTask".
    const Text& name() const { return _name; }
    // Returns a name such as "com.orvanta.client.common.tasks::AbstractTask".
    const Text& qualifiedName() const { return _qualifiedName; }
    const Text& simpleName() const { return _simpleName; }
    const Class* base() const { return _base; }
    const std::vector<const Class*>& interfaces() const { return _interfaces; }
    // Returns true if this is the other class, or extends or implements it.
    bool isA(const Class& other) const;

    // The class's own members, in the order of their declaration.
    const std::vector<Member>& members() const;
    // Returns the member with this name, which the class itself or one of its bases declares. Returns null if there is
    // none.
    const Member* find(const Text& name) const;
    // Returns the member with this name, which the class itself or one of its bases declares. Throws an error if there
    // is none.
    const Member& member(const Text& name) const;

    Value getStatic(const Text& name) const;
    void setStatic(const Text& name, const Value& value) const;

    // These functions access the static members of the class. Scripts use them as members of the class object.
    Value getReflectedProperty(Text name) override;
    void setReflectedProperty(Text name, Value value) override;
    bool hasReflectedProperty(Text name) override;
    Value callReflected(const Text& name, Values arguments) override;

    bool isAbstract() const;
    Ref<Object> newInstance(Values arguments = {}) const;

    // The constants of an enumeration, in the order of their declaration.
    const std::vector<Object* (*)()>& constants() const;

    // These functions return the class with this name, in the spelling of name() or of qualifiedName(). If there is no
    // such class, the first one throws an error and the second one returns null.
    static const Class& named(const Text& name);
    static const Class* findNamed(const Text& name);
    // Returns the class with this name, which is given without its package. Returns null if there is no such class.
    static const Class* findSimplyNamed(std::string_view name);
    // Registers classes, so that they can be found by name. The build writes these lists.
    using List = std::span<const std::pair<const char*, const Class& (*)()>>;
    static void know(List classes);

    // Creates a class that differs from others only by its name and by the values in a row of a table. Its objects are
    // of the class `Shared`, whose constructor gets the row. It can be found by name like any other class, and extends
    // `Shared`, or `base` if that is given. The row must never be destroyed.
    //
    //     for (auto& machine : kMachines)
    //         Class::ofRow<ClassicReels>("com.orvanta.client.machines", Text("Reels") + machine.key, machine);
    template <class Shared, class Row>
    static const Class& ofRow(const Text& package, const Text& name, const Row& row, const Class* base = nullptr);

    // Returns a counted reference to this record. Records are never destroyed.
    Ref<Class> ref() const { return const_cast<Class*>(this); }
    Text toString() const override { return "[class " + _simpleName + "]"; }

    // ---- For the records that the build writes ----
    struct Entry {
        const char* name;
        const Member* member;
        const char* mark = "";
        const char* argument = "";
    };
    void add(std::span<const Entry> entries);
    void constructor(Ref<Object> (*make)(Values)) { _make = make; }
    void constant(Object* (*get)()) { _constants.push_back(get); }

private:
    using RowMaker = Ref<Object> (*)(const Class&, const void* row);
    static const Class& define(const Text& package, const Text& name, const Class& base, RowMaker, const void* row);
    void describeOnce() const;

    Text _name, _qualifiedName, _simpleName;
    const Class* _base;
    std::vector<const Class*> _interfaces;
    void (*_describe)(Class&);
    bool _described = false;
    std::vector<Member> _members;
    std::unordered_map<Text, const Member*> _byName;
    Ref<Object> (*_make)(Values) = nullptr;
    RowMaker _makeOfRow = nullptr;
    const void* _row = nullptr;
    std::vector<Object* (*)()> _constants;
};

template <class Shared, class Row>
const Class& Class::ofRow(const Text& package, const Text& name, const Row& row, const Class* base)
{
    struct OfRow final : Shared {
        OfRow(const Class& record, const Row& row) : Shared(row), ownClass(&record) {}
        const Class& classOf() const override { return *ownClass; }
        void visitReferences(ReferenceVisitor& visitor) override { Shared::visitReferences(visitor); }
        const Class* ownClass;
    };
    RowMaker maker = [](const Class& record, const void* row) -> Ref<Object> {
        return make<OfRow>(record, *static_cast<const Row*>(row));
    };
    return define(package, name, base ? *base : Shared::record(), maker, &row);
}

// ---- How types become records ------------------------------------------------------------------------

template <class T> struct TypeOf {
    static constexpr Type type{std::is_same_v<T, bool> ? Type::Kind::Boolean
            : std::is_integral_v<T>                    ? Type::Kind::Integer
            : std::is_floating_point_v<T>              ? Type::Kind::Real
            : std::is_same_v<T, Text>                  ? Type::Kind::Text
                                                       : Type::Kind::Any};
};
template <class T> constexpr auto recordOf() -> const Class& (*)()
{
    if constexpr (requires { &T::record; })
        return &T::record;
    else
        return nullptr;
}
template <class T> struct TypeOf<Ref<T>> {
    static constexpr Type type{
        Type::Kind::Object, [](Object& object) { return dynamic_cast<T*>(&object) != nullptr; }, recordOf<T>()};
};
template <class Held, class Element, Type::Kind kind> struct TypeOfMany {
    static constexpr Type type{kind, [](Object& object) { return dynamic_cast<Held*>(&object) != nullptr; }, nullptr,
        []() -> Ref<Object> { return make<Held>(); }, &TypeOf<Element>::type};
};
template <class T> struct TypeOf<Ref<List<T>>> : TypeOfMany<List<T>, T, Type::Kind::List> {};
template <class K, class V> struct TypeOf<Ref<Map<K, V>>> : TypeOfMany<Map<K, V>, V, Type::Kind::Map> {};

namespace records {

// Turns a pointer to a member of any class into a pointer to a member of Object, so that code for it is compiled only
// once.
template <class Pointer> struct Unowned {
    using Type = Pointer;
};
template <class T, class C> struct Unowned<T C::*> {
    using Type = T Object::*;
};
template <auto Pointer>
inline constexpr auto unowned = static_cast<typename Unowned<decltype(Pointer)>::Type>(Pointer);

template <class Pointer> struct Pointee;
template <class T, class C> struct Pointee<T C::*> {
    using Type = T;
};
template <class T> struct Pointee<T*> {
    using Type = T;
};

template <class P>
constexpr bool passable =
    Dynamic<P> && !(std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>);
template <class S, size_t... I> constexpr bool allDynamic(std::index_sequence<I...>)
{
    return (true && ... && passable<typename S::template Parameter<I>>);
}
// True if scripts can call the function: values can be converted to all its parameters, and its result to a value.
template <class M>
constexpr bool reachable = allDynamic<SignatureOf<M>>(std::make_index_sequence<SignatureOf<M>::count>())
    && (std::is_void_v<typename SignatureOf<M>::Result> || Dynamic<typename SignatureOf<M>::Result>);

template <class S, size_t I> auto argument(Values arguments)
{
    using T = std::remove_cvref_t<typename S::template Parameter<I>>;
    if constexpr (std::is_same_v<T, Rest>)
        return Rest(arguments.subspan(std::min(I, arguments.size())));
    else
        return argumentAt<T>(arguments, I);
}

template <class S> constexpr int parameterCount()
{
    if constexpr (S::count > 0)
        if (std::is_same_v<std::remove_cvref_t<typename S::template Parameter<S::count - 1>>, Rest>)
            return std::numeric_limits<int>::max();
    return int(S::count);
}

template <class M, size_t... I>
Value callMethod(const void* pointer, Object* object, Values arguments, std::index_sequence<I...>)
{
    using S = SignatureOf<M>;
    (void)object, (void)arguments;
    M method = *static_cast<const M*>(pointer);
    auto call = [&](auto&&... given) -> decltype(auto) {
        if constexpr (std::is_member_function_pointer_v<M>)
            return (object->*method)(std::forward<decltype(given)>(given)...);
        else
            return method(std::forward<decltype(given)>(given)...);
    };
    if constexpr (std::is_void_v<typename S::Result>)
        return call(argument<S, I>(arguments)...), Value();
    else
        return call(argument<S, I>(arguments)...);
}

// Calls a function through `Call`, with fewer arguments than it has parameters. The compiler adds the default
// arguments.
template <class S, class Call, size_t... I> Value callShort(Object* object, Values arguments, std::index_sequence<I...>)
{
    (void)arguments;
    if constexpr (std::is_void_v<typename S::Result>)
        return Call()(object, argument<S, I>(arguments)...), Value();
    else
        return Call()(object, argument<S, I>(arguments)...);
}
// Calls a function with as many arguments as there are, but at least `Count`.
template <class S, class Call, size_t Count> Value callWithDefaults(Object* object, Values arguments)
{
    if constexpr (Count < S::count)
        if (arguments.size() > Count)
            return callWithDefaults<S, Call, Count + 1>(object, arguments);
    return callShort<S, Call>(object, arguments, std::make_index_sequence<Count>());
}

Value readOperation(const Member& member, Object* object);

template <class Pointer> decltype(auto) fieldOf(const Member& member, Object* object)
{
    auto pointer = *static_cast<const Pointer*>(member.pointer);
    if constexpr (std::is_member_object_pointer_v<Pointer>)
        return (object->*pointer);
    else
        return (*pointer);
}

// Describes a field of this type. The description is made by the compiler, and all fields of the same type share it, so
// that a class with many members needs little code.
template <class Pointer> constexpr Member fieldOfType()
{
    using Declared = typename Pointee<Pointer>::Type;
    using T = std::remove_const_t<Declared>;
    Member member{.isStatic = !std::is_member_object_pointer_v<Pointer>, .type = &TypeOf<T>::type};
    if constexpr (Dynamic<T> || std::is_same_v<T, const char*>) {
        member.reader = [](const Member& self, Object* object) { return Value(fieldOf<Pointer>(self, object)); };
        if constexpr (!std::is_const_v<Declared> && requires(Value value) { value.to<T>(); })
            member.writer = [](const Member& self, Object* object, const Value& value) {
                fieldOf<Pointer>(self, object) = value.to<T>();
            };
    }
    return member;
}

template <class T> constexpr const Type* typePointer = &TypeOf<std::remove_cvref_t<T>>::type;

template <class Getter> constexpr Member readableProperty()
{
    return {.isStatic = !std::is_member_function_pointer_v<Getter>,
        .type = typePointer<typename SignatureOf<Getter>::Result>,
        .reader = [](const Member& self, Object* object) {
            return callMethod<Getter>(self.pointer, object, {}, std::index_sequence<>());
        }};
}

template <class Setter> void writeProperty(const Member& self, Object* object, const Value& value)
{
    callMethod<Setter>(self.setter, object, {&value, 1}, std::index_sequence<0>());
}

template <class M> constexpr Member operationOfType()
{
    using S = SignatureOf<M>;
    Member member{.kind = Member::Kind::Operation, .isStatic = !std::is_member_function_pointer_v<M>};
    if constexpr (reachable<M>) {
        member.reader = readOperation;
        member.caller = [](const Member& self, Object* object, Values arguments) {
            return callMethod<M>(self.pointer, object, arguments, std::make_index_sequence<S::count>());
        };
    }
    member.parameterCount = parameterCount<S>();
    if constexpr (S::count == 1)
        member.type = typePointer<typename S::template Parameter<0>>;
    member.pointerSize = sizeof(M);
    return member;
}

template <class Pointer> inline constexpr Member fieldType = fieldOfType<Pointer>();
template <class Getter> inline constexpr Member readable = readableProperty<Getter>();
template <class M> inline constexpr Member operationType = operationOfType<M>();

template <auto Pointer> constexpr Member fieldMember()
{
    Member member = fieldType<std::remove_const_t<decltype(unowned<Pointer>)>>;
    member.pointer = &unowned<Pointer>;
    return member;
}

template <auto Getter, auto Setter> constexpr Member propertyMember()
{
    Member member;
    if constexpr (!std::is_null_pointer_v<decltype(Getter)>) {
        member = readable<std::remove_const_t<decltype(unowned<Getter>)>>;
        member.pointer = &unowned<Getter>;
    }
    if constexpr (!std::is_null_pointer_v<decltype(Setter)>) {
        using S = std::remove_const_t<decltype(unowned<Setter>)>;
        member.type = typePointer<typename SignatureOf<S>::template Parameter<0>>;
        member.isStatic = !std::is_member_function_pointer_v<S>;
        member.setter = &unowned<Setter>;
        member.writer = writeProperty<S>;
    }
    member.kind = Member::Kind::Property;
    return member;
}

template <auto Method> constexpr Member operationMember()
{
    Member member = operationType<std::remove_const_t<decltype(unowned<Method>)>>;
    member.pointer = &unowned<Method>;
    return member;
}

template <auto Method, size_t Needed, class Call> constexpr Member operationWithDefaults()
{
    Member member = operationMember<Method>();
    if constexpr (reachable<decltype(Method)>)
        member.caller = [](const Member&, Object* object, Values arguments) {
            return callWithDefaults<SignatureOf<decltype(Method)>, Call, Needed>(object, arguments);
        };
    return member;
}

template <auto Pointer> inline constexpr Member field = fieldMember<Pointer>();
template <auto Getter, auto Setter> inline constexpr Member property = propertyMember<Getter, Setter>();
template <auto Method> inline constexpr Member operation = operationMember<Method>();
// Describes a function that has parameters with defaults. `Needed` is the number of parameters without a default.
// `Call` lets the compiler add the others.
template <auto Method, size_t Needed, class Call>
inline constexpr Member shortOperation = operationWithDefaults<Method, Needed, Call>();

template <class T> struct Maker {
    template <class... A> Value operator()(Object*, A&&... a) const { return make<T>(std::forward<A>(a)...); }
};
template <class S> struct Giving : S {
    using Result = Value;
};
// Returns the function that creates an object of the class from a list of values. Null if objects of the class can't be
// created by name.
template <class T, class Parameters, size_t Needed> constexpr auto constructor() -> Ref<Object> (*)(Values)
{
    if constexpr (!std::is_abstract_v<T> && reachable<Parameters*>)
        return [](Values arguments) {
            using S = Giving<SignatureOf<Parameters*>>;
            return callWithDefaults<S, Maker<T>, Needed>(nullptr, arguments).toObject();
        };
    else
        return nullptr;
}

} // namespace records
