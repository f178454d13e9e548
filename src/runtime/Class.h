#pragma once

#include "runtime/Map.h"

#include <functional>

// ---- The marks -----------------------------------------------------------------------------------
// They stand in headers; the build reads them (tools/classes.py) and writes the class records. Nothing
// else has to be said of a class.

// First line of every class. Its words are options: "scriptable" lets scripts extend the class; "except"
// lists operations that they can't override.
#define CLASS(...)                                                                                                     \
public:                                                                                                                \
    static const Class& record();                                                                                      \
    const Class& classOf() const override;                                                                             \
    Object* object() const override { return Object::object(); }                                                       \
    void visitReferences(ReferenceVisitor&) override;                                                                  \
                                                                                                                       \
private:                                                                                                               \
    static void describe(Class&);

// First line of every interface.
#define INTERFACE(...)                                                                                                 \
public:                                                                                                                \
    static const Class& record();                                                                                      \
                                                                                                                       \
private:                                                                                                               \
    static void describe(Class&);                                                                                      \
                                                                                                                       \
public:

// Before a getter x() or a setter setX(): scripts, tweens and art know the pair as the property "x".
#define PROPERTY
// The same where the name in C++ has to differ; also before a field.
#define PROPERTY_AS(name)
// Before an operation that would share its name with another: it stays out of the record.
#define UNLISTED
// Before a field of a wire class: read from the server's answers, written into requests, or both; under the field's
// name, or the one given (rpc/serialization/BaseOrvixRPCObject.h).
#define RECEIVED
#define RECEIVED_AS(key)
#define SENT
#define SENT_AS(key)
#define WIRE
#define WIRE_AS(key)
// Before a member of an object that lives in a context (Context.h).
#define INJECT
#define INJECT_ID(id)
#define ON_INIT
#define ON_DESTROY
#define HANDLES
#define HANDLES_IN_ORDER(number)

// ---- What a class knows of itself ------------------------------------------------------------------

// The type of a field, as far as reading it from outside the program needs it.
struct Type {
    enum class Kind { Boolean, Integer, Real, Text, Object, List, Map, Any };
    Kind kind = Kind::Any;
    // Whether a Ref of this type could hold the object.
    bool (*accepts)(Object&) = nullptr;
    // The class or interface of an object, if it has a record.
    const Class& (*record)() = nullptr;
    // An empty list or map, and the type of what it holds.
    Ref<Object> (*make)() = nullptr;
    const Type* element = nullptr;
};
template <class T> const Type& typeOf();

struct Member {
    enum class Kind { Field, Property, Operation };

    const char* name;
    Kind kind;
    bool isStatic = false;
    // Of an operation with one parameter: the type of that.
    const Type* type = nullptr;
    // Of an operation: the callable bound to the object. Null for what can't be read or written.
    Value (*read)(const Member&, Object*) = nullptr;
    void (*write)(Object*, const Value&) = nullptr;
    // Of an operation.
    Value (*call)(Object*, Values) = nullptr;
    int parameterCount = 0;
    std::array<uintptr_t, 2> identity{};
    // The mark before it and the mark's argument, "" without one.
    std::string_view mark{};
    std::string_view argument{};

    Value get(Object& object) const;
    void set(Object& object, const Value& value) const;
    Member& marked(const char* name, const char* argument)
    {
        mark = name;
        this->argument = argument;
        return *this;
    }
};

// What is known of a class at run time. Made when it is first asked for.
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

    // "com.orvanta.client.common.tasks.AbstractTask"
    const Text& name() const { return _name; }
    // "com.orvanta.client.common.tasks::AbstractTask"
    const Text& qualifiedName() const { return _qualifiedName; }
    const Text& simpleName() const { return _simpleName; }
    const Class* base() const { return _base; }
    const std::vector<const Class*>& interfaces() const { return _interfaces; }
    // Whether it is the other one, or extends or implements it.
    bool isA(const Class& other) const;

    // Its own members in the order of declaration.
    const std::vector<Member>& members() const;
    // Its own member of that name, else its base's; null when there is none.
    const Member* find(const Text& name) const;
    // The same, with an error when there is none.
    const Member& member(const Text& name) const;

    Value getStatic(const Text& name) const;
    void setStatic(const Text& name, const Value& value) const;

    // Scripts reach its static members as those of the class itself.
    Value getReflectedProperty(Text name) override;
    void setReflectedProperty(Text name, Value value) override;
    bool hasReflectedProperty(Text name) override;
    Value callReflected(const Text& name, Values arguments) override;

    bool isAbstract() const;
    Ref<Object> newInstance(Values arguments = {}) const;

    // The constants of an enumeration, as declared.
    const std::vector<Object* (*)()>& constants() const;

    // By either spelling of its name. An unknown one is an error, or null.
    static const Class& named(const Text& name);
    static const Class* findNamed(const Text& name);
    // By its name without the package; null when there is none.
    static const Class* findSimplyNamed(std::string_view name);
    // The classes of a program; main() hands over the list that the build has written.
    using List = std::span<const std::pair<const char*, const Class& (*)()>>;
    static void know(List classes);

    // As a value. Records are there for good.
    Ref<Class> ref() const { return const_cast<Class*>(this); }
    Text toString() const override { return "[class " + _simpleName + "]"; }

    // ---- For the records that the build writes ----
    template <auto Pointer> Member& field(const char* name);
    template <auto Getter, auto Setter> Member& property(const char* name);
    template <auto Method> Member& operation(const char* name);
    // With the number of parameters that have no default, and a call that lets the compiler add the others.
    template <auto Method, size_t Needed, class Call> Member& operation(const char* name, Call);
    template <class T, class Parameters, size_t Needed> void constructor();
    void constant(Object* (*get)()) { _constants.push_back(get); }

private:
    void describeOnce() const;
    Member& add(Member member)
    {
        _members.push_back(member);
        return _members.back();
    }

    Text _name, _qualifiedName, _simpleName;
    const Class* _base;
    std::vector<const Class*> _interfaces;
    void (*_describe)(Class&);
    bool _described = false;
    std::vector<Member> _members;
    std::unordered_map<Text, const Member*> _byName;
    Ref<Object> (*_make)(Values) = nullptr;
    std::vector<Object* (*)()> _constants;
};

// ---- How types become records ------------------------------------------------------------------------

template <class T> struct TypeOf {
    static constexpr Type type{std::is_same_v<T, bool>          ? Type::Kind::Boolean
                                   : std::is_integral_v<T>       ? Type::Kind::Integer
                                   : std::is_floating_point_v<T> ? Type::Kind::Real
                                   : std::is_same_v<T, Text>     ? Type::Kind::Text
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
    static constexpr Type type{Type::Kind::Object, [](Object& object) { return dynamic_cast<T*>(&object) != nullptr; },
        recordOf<T>()};
};
template <class Held, class Element, Type::Kind kind> struct TypeOfMany {
    static constexpr Type type{kind, [](Object& object) { return dynamic_cast<Held*>(&object) != nullptr; }, nullptr,
        []() -> Ref<Object> { return make<Held>(); }, &TypeOf<Element>::type};
};
template <class T> struct TypeOf<Ref<List<T>>> : TypeOfMany<List<T>, T, Type::Kind::List> {};
template <class K, class V> struct TypeOf<Ref<Map<K, V>>> : TypeOfMany<Map<K, V>, V, Type::Kind::Map> {};
template <class T> const Type& typeOf() { return TypeOf<std::remove_cvref_t<T>>::type; }

namespace records {

template <class Pointer> struct Pointee;
template <class T, class C> struct Pointee<T C::*> {
    using Type = std::remove_const_t<T>;
    using Owner = C;
};
template <class T> struct Pointee<T*> {
    using Type = std::remove_const_t<T>;
};

template <auto Pointer> decltype(auto) at(Object* object)
{
    if constexpr (std::is_member_object_pointer_v<decltype(Pointer)>)
        return (static_cast<typename Pointee<decltype(Pointer)>::Owner*>(object)->*Pointer);
    else
        return *Pointer;
}

template <class P>
constexpr bool passable = Dynamic<P> && !(std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>);
template <class S, size_t... I> constexpr bool allDynamic(std::index_sequence<I...>)
{
    return (true && ... && passable<typename S::template Parameter<I>>);
}
// Whether values can be passed to it and its result be one.
template <class M>
constexpr bool reachable = allDynamic<SignatureOf<M>>(std::make_index_sequence<SignatureOf<M>::count>())
    && (std::is_void_v<typename SignatureOf<M>::Result> || Dynamic<typename SignatureOf<M>::Result>);

template <class S, size_t I> auto argument(Values arguments)
{
    using T = std::remove_cvref_t<typename S::template Parameter<I>>;
    static const Value none;
    if constexpr (std::is_same_v<T, Rest>)
        return Rest(arguments.subspan(std::min(I, arguments.size())));
    else
        return (I < arguments.size() ? arguments[I] : none).template to<T>();
}

template <class S> constexpr int parameterCount()
{
    if constexpr (S::count > 0)
        if (std::is_same_v<std::remove_cvref_t<typename S::template Parameter<S::count - 1>>, Rest>)
            return std::numeric_limits<int>::max();
    return int(S::count);
}

template <class S, size_t Count, class F> Value callWith(F&& function, Values arguments)
{
    return [&]<size_t... I>(std::index_sequence<I...>) -> Value {
        if constexpr (std::is_void_v<typename S::Result>) {
            function(argument<S, I>(arguments)...);
            return {};
        } else {
            return Value(function(argument<S, I>(arguments)...));
        }
    }(std::make_index_sequence<Count>());
}

template <class R, class S> struct Giving : S {
    using Result = R;
};

// Passes as many arguments as there are, but at least those that are needed.
template <class S, size_t Needed, class F> Value callWithDefaults(F&& function, Values arguments)
{
    size_t count = std::clamp(arguments.size(), Needed, size_t(S::count));
    Value result;
    [&]<size_t... More>(std::index_sequence<More...>) {
        (void)((Needed + More == count && (result = callWith<S, Needed + More>(function, arguments), true)) || ...);
    }(std::make_index_sequence<S::count + 1 - Needed>());
    return result;
}

template <auto Method> auto bound(Object* object)
{
    using M = decltype(Method);
    if constexpr (std::is_member_function_pointer_v<M>) {
        auto* self = static_cast<typename SignatureOf<M>::Owner*>(object);
        return [self]<class... A>(A&&... a) -> decltype(auto) { return (self->*Method)(std::forward<A>(a)...); };
    } else {
        return Method;
    }
}

template <auto Method> std::array<uintptr_t, 2> identityOf()
{
    std::array<uintptr_t, 2> identity{};
    auto method = Method;
    std::memcpy(identity.data(), &method, sizeof method);
    return identity;
}

Value readOperation(const Member& member, Object* object);

} // namespace records

template <auto Pointer> Member& Class::field(const char* name)
{
    using T = typename records::Pointee<decltype(Pointer)>::Type;
    Member member{name, Member::Kind::Field, !std::is_member_object_pointer_v<decltype(Pointer)>, &typeOf<T>()};
    if constexpr (Dynamic<T> || std::is_same_v<T, const char*>) {
        member.read = [](const Member&, Object* object) { return Value(records::at<Pointer>(object)); };
        constexpr bool constant = std::is_const_v<std::remove_reference_t<decltype(records::at<Pointer>(nullptr))>>;
        if constexpr (!constant && requires(Value value) { value.to<T>(); })
            member.write = [](Object* object, const Value& value) { records::at<Pointer>(object) = value.to<T>(); };
    }
    return add(member);
}

template <auto Getter, auto Setter> Member& Class::property(const char* name)
{
    Member member{name, Member::Kind::Property};
    if constexpr (!std::is_null_pointer_v<decltype(Getter)>) {
        using S = SignatureOf<decltype(Getter)>;
        member.type = &typeOf<typename S::Result>();
        member.isStatic = !std::is_member_function_pointer_v<decltype(Getter)>;
        member.read = [](const Member&, Object* object) { return Value(records::bound<Getter>(object)()); };
    }
    if constexpr (!std::is_null_pointer_v<decltype(Setter)>) {
        using S = SignatureOf<decltype(Setter)>;
        member.type = &typeOf<typename S::template Parameter<0>>();
        member.isStatic = !std::is_member_function_pointer_v<decltype(Setter)>;
        member.write = [](Object* object, const Value& value) {
            records::bound<Setter>(object)(records::argument<S, 0>({&value, 1}));
        };
    }
    return add(member);
}

template <auto Method> Member& Class::operation(const char* name)
{
    using S = SignatureOf<decltype(Method)>;
    Member member{name, Member::Kind::Operation, !std::is_member_function_pointer_v<decltype(Method)>};
    if constexpr (records::reachable<decltype(Method)>) {
        member.read = records::readOperation;
        member.call = [](Object* object, Values arguments) {
            return records::callWith<S, S::count>(records::bound<Method>(object), arguments);
        };
    }
    member.parameterCount = records::parameterCount<S>();
    if constexpr (S::count == 1)
        member.type = &typeOf<typename S::template Parameter<0>>();
    member.identity = records::identityOf<Method>();
    return add(member);
}

template <auto Method, size_t Needed, class Call> Member& Class::operation(const char* name, Call)
{
    using S = SignatureOf<decltype(Method)>;
    Member& member = operation<Method>(name);
    if constexpr (records::reachable<decltype(Method)>)
        member.call = [](Object* object, Values arguments) {
            return records::callWithDefaults<S, Needed>(
                [object]<class... A>(A&&... a) -> decltype(auto) { return Call()(object, std::forward<A>(a)...); },
                arguments);
        };
    return member;
}

template <class T, class Parameters, size_t Needed> void Class::constructor()
{
    using Signature = SignatureOf<Parameters*>;
    if constexpr (!std::is_abstract_v<T> && records::reachable<Parameters*>)
        _make = [](Values arguments) {
            auto create = []<class... A>(A&&... a) { return make<T>(std::forward<A>(a)...); };
            return records::callWithDefaults<records::Giving<Ref<T>, Signature>, Needed>(create, arguments).toObject();
        };
}
