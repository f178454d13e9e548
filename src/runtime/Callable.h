#pragma once

#include "runtime/Callbacks.h"
#include "runtime/Lives.h"
#include "runtime/Value.h"

#include <functional>

// A function as an object, for example one that a script passes to the program, or one that is read from an object by
// its name.
class Callable : public Object {
public:
    // The number of declared parameters. Callers must not pass more arguments.
    virtual int parameterCount() const = 0;
    virtual Value call(Values arguments) = 0;

    // Two callables are equal if they call the same method of the same object. Any other function only equals itself.
    struct Identity {
        const void* owner;
        std::array<uintptr_t, 2> method;
        bool operator==(const Identity&) const = default;
    };
    virtual Identity identity() const { return {this, {}}; }

    // The object that owns this callback, or null. endCallbacks() ends all callbacks of an owner.
    virtual const Object* callbackOwner() const { return nullptr; }

    static bool same(const Object* a, const Object* b);
    static size_t hashOf(const Object* object);

    Text toString() const override { return "function Function() {}"; }
};

template <class Signature> class Function;

// Finds the type at a position in a list of types, like std::tuple_element. This is needed so often that the one of the
// standard library would slow down the build.
namespace types {
template <size_t Place, class T> struct At {
    using type = T;
};
template <class Places, class... T> struct All;
template <size_t... Places, class... T> struct All<std::index_sequence<Places...>, T...> : At<Places, T>... {};
template <size_t Place, class T> At<Place, T> find(const At<Place, T>*);
template <size_t Place, class... T>
using Nth = typename decltype(find<Place>(static_cast<All<std::index_sequence_for<T...>, T...>*>(nullptr)))::type;
} // namespace types

// Finds out the types of the parameters and of the result of a method, a lambda or a free function.
template <class> struct SignatureOf;
template <class R, class C, class... P> struct SignatureOf<R (C::*)(P...)> {
    using Owner = C;
    using Result = R;
    template <size_t I> using Parameter = types::Nth<I, P...>;
    static constexpr size_t count = sizeof...(P);
};
template <class R, class C, class... P> struct SignatureOf<R (C::*)(P...) const> : SignatureOf<R (C::*)(P...)> {};
template <class R, class C, class... P> struct SignatureOf<R (C::*)(P...) noexcept> : SignatureOf<R (C::*)(P...)> {};
template <class R, class C, class... P>
struct SignatureOf<R (C::*)(P...) const noexcept> : SignatureOf<R (C::*)(P...)> {};
template <class R, class... P> struct SignatureOf<R (*)(P...)> : SignatureOf<R (Object::*)(P...)> {};

// Converts an argument to the type `To` of the parameter. Throws an error if that isn't possible.
template <class To, class From> decltype(auto) passTo(From&& from)
{
    if constexpr (std::convertible_to<From&&, To>)
        return static_cast<To>(std::forward<From>(from));
    else
        return Value(from).template to<std::remove_cvref_t<To>>();
}

// Returns the argument at this position, converted to the type T. A missing argument counts as undefined.
template <class T> T argumentAt(Values arguments, size_t place)
{
    return place < arguments.size() ? arguments[place].template to<T>() : Value().template to<T>();
}

[[noreturn]] void raiseNullFunction();

// The part of all Functions that doesn't depend on their parameters, so that it is compiled only once.
class FunctionBase {
public:
    explicit operator bool() const { return _call; }
    int parameterCount() const { return isWrapped() ? callable()->parameterCount() : _count; }
    Callable::Identity identity() const;
    friend bool operator==(const FunctionBase& a, const FunctionBase& b);
    void visitReferences(ReferenceVisitor& visitor);
    // Stops keeping `owner` alive, if this callback is one of its methods. Needed when the owner itself stores the
    // callback, because the two would keep each other alive.
    void letGoOf(const Object* owner);

    // The object that owns the callback, or null (see Callable::callbackOwner()).
    const Object* callbackOwner() const { return _callbackOwner; }
    // Makes endCallbacks(owner) end this callback. Used for a callback that only passes the call on to another one.
    void endWith(const Object* owner) { _callbackOwner = owner; }

protected:
    friend class FunctionCallable;

    // The type of a function that calls a callback with a list of values.
    using CallValues = Value (*)(const FunctionBase&, Values);
    Ref<Callable> toCallable(CallValues call) const;
    // Makes this the function that the callable contains, if that has the same signature. Otherwise, each call goes
    // through the callable.
    void takeCallable(Ref<Callable> callable, CallValues call, void (*callWrapped)());

    // Returns true if this function only calls a Callable, for example one that a script has passed.
    bool isWrapped() const { return _count < 0; }
    Callable* callable() const { return static_cast<Callable*>(_owner.get()); }

    // Stores a lambda and its owner.
    void box(Object* owner, const Captures& captures);

    const Object* owner() const { return _owner ? _owner.get() : _callbackOwner; }

    Ref<Object> _owner;
    const Object* _callbackOwner = nullptr;
    void* _self = nullptr;
    std::array<uintptr_t, 2> _method{};
    // Passes the arguments on to the method, the lambda or the callable. Its real type depends on the signature.
    void (*_call)() = nullptr;
    int _count = 0;
};

// A callback: a method of an object, a free function, a lambda, or a function of a script. It may declare fewer
// parameters than the caller passes.
//
//     later({this, &Popup::close});
//     later({this, &Popup::pay, coins});
//     later({this, [this, coins] { pay(coins); }});
//
// The callback keeps its owner alive. endCallbacks() removes the callback from everybody who holds it.
template <class R, class... A> class Function<R(A...)> : public FunctionBase {
public:
    Function() = default;
    Function(std::nullptr_t) {}
    template <class T, class M>
        requires std::is_member_function_pointer_v<M>
    Function(T* owner, M method)
    {
        static_assert(sizeof method <= sizeof _method);
        _owner = owner;
        _callbackOwner = _owner.get();
        _self = static_cast<typename SignatureOf<M>::Owner*>(owner);
        std::memcpy(_method.data(), &method, sizeof method);
        set<M>(&Function::callMethod<M>);
    }
    template <class T, class F>
        requires std::is_class_v<F>
    Function(T* owner, F lambda)
    {
        _self = new F(std::move(lambda));
        Captures captures{_self, [](void* lambda) { delete static_cast<F*>(lambda); }, nullptr};
        if constexpr (!std::is_trivially_destructible_v<F>)
            captures.copy = [](void* lambda) -> void* { return new F(*static_cast<F*>(lambda)); };
        box(owner->object(), captures);
        set<decltype(&F::operator())>(&Function::callLambda<F>);
    }
    // Creates a callback that calls the method with `bound` and `more`, and ignores the arguments of the caller.
    template <class T, class M, class B, class... More>
        requires std::is_member_function_pointer_v<M>
    Function(T* owner, M method, B bound, More... more)
        : Function(owner, [=]() -> decltype(auto) { return (owner->*method)(bound, more...); })
    {
    }
    template <class T, class M, class... B>
    Function(const Ref<T>& owner, M callee, B... bound) : Function(&*owner, std::move(callee), std::move(bound)...)
    {
    }
    template <class T, class M, class... B>
    Function(Lasting<T> lasting, M callee, B... bound) : Function(lasting.owner, std::move(callee), std::move(bound)...)
    {
        endWith(nullptr);
    }
    // Creates a callback from a lambda without an owner. Such a lambda can't capture anything.
    template <class F>
        requires(std::is_empty_v<F> && requires { &F::operator(); })
    Function(F lambda) : Function(+lambda)
    {
    }
    template <class S, class... B> Function(S (*function)(B...))
    {
        std::memcpy(_method.data(), &function, sizeof function);
        set<S (*)(B...)>(&Function::callFree<S (*)(B...)>);
    }
    template <class S> Function(const Function<S>& other) : Function(other.toCallable()) {}
    Function(Ref<Callable> callable)
    {
        if (callable)
            takeCallable(std::move(callable), callValues, reinterpret_cast<void (*)()>(&Function::callCallable));
    }

    R operator()(A... arguments) const
    {
        if (!_call) [[unlikely]]
            raiseNullFunction();
        return reinterpret_cast<Call>(_call)(*this, std::forward<A>(arguments)...);
    }

    // Returns the function as a value. Two values are equal if they call the same function.
    Ref<Callable> toCallable() const { return FunctionBase::toCallable(callValues); }

private:
    using Call = R (*)(const Function&, A...);

    template <class M> void set(Call call)
    {
        static_assert(
            SignatureOf<M>::count <= sizeof...(A), "the callback declares more parameters than it will be given");
        _call = reinterpret_cast<void (*)()>(call);
        _count = int(SignatureOf<M>::count);
    }

    // The functions below call a method, a lambda or a free function with only as many arguments as it declares.
    template <class M> using Places = std::make_index_sequence<SignatureOf<M>::count>;
    template <class M, size_t I> static decltype(auto) pass(void* const* arguments)
    {
        using From = types::Nth<I, A...>;
        return passTo<typename SignatureOf<M>::template Parameter<I>>(
            static_cast<From&&>(*static_cast<std::remove_reference_t<From>*>(arguments[I])));
    }
    template <class M, class Callee, size_t... I>
    static R callWith(Callee&& callee, void* const* arguments, std::index_sequence<I...>)
    {
        (void)arguments;
        if constexpr (std::is_void_v<R>)
            callee(pass<M, I>(arguments)...);
        else
            return passTo<R>(callee(pass<M, I>(arguments)...));
    }
    template <class M, size_t... I>
    static R callOn(typename SignatureOf<M>::Owner* self, M method, void* const* arguments, std::index_sequence<I...>)
    {
        (void)arguments;
        if constexpr (std::is_void_v<R>)
            (self->*method)(pass<M, I>(arguments)...);
        else
            return passTo<R>((self->*method)(pass<M, I>(arguments)...));
    }
    template <class M> static R callMethod(const Function& function, A... arguments)
    {
        void* const all[] = {addressOf(arguments)..., nullptr};
        M method;
        std::memcpy(&method, function._method.data(), sizeof method);
        return callOn<M>(static_cast<typename SignatureOf<M>::Owner*>(function._self), method, all, Places<M>());
    }
    template <class F> static R callLambda(const Function& function, A... arguments)
    {
        using M = decltype(&F::operator());
        void* const all[] = {addressOf(arguments)..., nullptr};
        return callWith<M>(*static_cast<F*>(function._self), all, Places<M>());
    }
    template <class M> static R callFree(const Function& function, A... arguments)
    {
        void* const all[] = {addressOf(arguments)..., nullptr};
        M callee;
        std::memcpy(&callee, function._method.data(), sizeof callee);
        return callWith<M>(callee, all, Places<M>());
    }
    template <class T> static void* addressOf(T& argument)
    {
        return const_cast<void*>(static_cast<const volatile void*>(&reinterpret_cast<const volatile char&>(argument)));
    }
    static R callCallable(const Function& function, A... arguments)
    {
        const Value values[sizeof...(A) + 1] = {Value(arguments)...};
        Callable* callable = function.callable();
        Value result = callable->call({values, std::min(size_t(callable->parameterCount()), sizeof...(A))});
        if constexpr (!std::is_void_v<R>)
            return result.to<R>();
    }
    static Value callValues(const FunctionBase& function, Values arguments)
    {
        return callValuesWith(static_cast<const Function&>(function), arguments, std::index_sequence_for<A...>());
    }
    template <size_t... I> static Value callValuesWith(
        const Function& self, Values arguments, std::index_sequence<I...>)
    {
        (void)arguments;
        if constexpr (std::is_void_v<R>) {
            self(argumentAt<std::remove_cvref_t<A>>(arguments, I)...);
            return {};
        } else {
            return self(argumentAt<std::remove_cvref_t<A>>(arguments, I)...);
        }
    }
};

// Makes a Function available to scripts.
class FunctionCallable final : public Callable {
public:
    FunctionCallable(FunctionBase function, FunctionBase::CallValues call)
        : function(std::move(function)), callValues(call)
    {
    }

    int parameterCount() const override { return function.parameterCount(); }
    Identity identity() const override { return function.identity(); }
    const Object* callbackOwner() const override { return function.callbackOwner(); }
    void visitReferences(ReferenceVisitor& visitor) override { function.visitReferences(visitor); }
    Value call(Values arguments) override { return callValues(function, arguments); }

    FunctionBase function;
    const FunctionBase::CallValues callValues;
};

template <class S> struct Converted<Function<S>> {
    static constexpr bool known = true;
    static Value toValue(const Function<S>& function) { return function.toCallable(); }
    static Function<S> fromValue(const Value& value) { return value.to<Ref<Callable>>(); }
};

// A function with any parameters, which is called with a list of values. It gets only as many of them as it declares.
//
//     tasks->appendMethod({this, &Room::enter}, {5});
class AnyFunction : public Ref<Callable> {
public:
    AnyFunction() = default;
    AnyFunction(std::nullptr_t) {}
    AnyFunction(Ref<Callable> callable) : Ref(std::move(callable)) {}
    template <class S> AnyFunction(const Function<S>& function) : Ref(function.toCallable()) {}
    template <class T, class F> AnyFunction(T* owner, F callee) : Ref(Typed<F>(owner, std::move(callee)).toCallable())
    {
    }
    template <class T, class F> AnyFunction(const Ref<T>& owner, F callee) : AnyFunction(&*owner, std::move(callee)) {}
    template <class T, class F>
    AnyFunction(Lasting<T> owner, F callee) : Ref(Typed<F>(owner, std::move(callee)).toCallable())
    {
    }
    template <class Owner, class M, class B, class... More>
        requires std::is_member_function_pointer_v<M>
    AnyFunction(const Owner& owner, M method, B bound, More... more)
        : AnyFunction(Function<std::remove_cvref_t<typename SignatureOf<M>::Result>()>(owner, method, bound, more...))
    {
    }
    template <class F>
        requires(std::is_empty_v<F> && requires { &F::operator(); })
    AnyFunction(F lambda) : Ref(Typed<F>(lambda).toCallable())
    {
    }

    Value operator()(Values arguments = {}) const
    {
        if (!*this) [[unlikely]]
            raiseNullFunction();
        return (*this)->call(arguments.first(std::min(arguments.size(), size_t((*this)->parameterCount()))));
    }
    const Object* callbackOwner() const { return *this ? (*this)->callbackOwner() : nullptr; }
    void visitReferences(ReferenceVisitor& visitor) { visitor.visit(static_cast<Ref<Callable>&>(*this)); }

private:
    template <class F> struct Signature {
        using Type = SignatureOf<decltype(&F::operator())>;
    };
    template <class F>
        requires std::is_member_function_pointer_v<F>
    struct Signature<F> {
        using Type = SignatureOf<F>;
    };
    template <class S, size_t... I>
    static Function<std::remove_cvref_t<typename S::Result>(std::remove_cvref_t<typename S::template Parameter<I>>...)>
        typed(std::index_sequence<I...>);
    template <class F, class S = typename Signature<F>::Type>
    using Typed = decltype(typed<S>(std::make_index_sequence<S::count>()));
};
template <> struct Converted<AnyFunction> {
    static constexpr bool known = true;
    static Value toValue(const AnyFunction& function) { return Ref<Callable>(function); }
    static AnyFunction fromValue(const Value& value) { return value.to<Ref<Callable>>(); }
};
