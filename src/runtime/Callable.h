#pragma once

#include "runtime/Lives.h"
#include "runtime/Value.h"

#include <functional>

// A function as a value: what a script passes to the program, or reads from an object by name.
class Callable : public Object {
public:
    // How many values it declares. Whoever calls passes no more.
    virtual int parameterCount() const = 0;
    virtual Value call(Values arguments) = 0;

    // What makes two callables the same: the object and its method. A function of its own is only itself.
    struct Identity {
        const void* owner;
        std::array<uintptr_t, 2> method;
        bool operator==(const Identity&) const = default;
    };
    virtual Identity identity() const { return {this, {}}; }

    static bool same(const Object* a, const Object* b);
    static size_t hashOf(const Object* object);

    Text toString() const override { return "function Function() {}"; }
};

template <class Signature> class Function;

// The parameters of a method, a lambda or a free function.
template <class> struct SignatureOf;
template <class R, class C, class... P> struct SignatureOf<R (C::*)(P...)> {
    using Owner = C;
    using Result = R;
    template <size_t I> using Parameter = std::tuple_element_t<I, std::tuple<P...>>;
    static constexpr size_t count = sizeof...(P);
};
template <class R, class C, class... P> struct SignatureOf<R (C::*)(P...) const> : SignatureOf<R (C::*)(P...)> {};
template <class R, class C, class... P> struct SignatureOf<R (C::*)(P...) noexcept> : SignatureOf<R (C::*)(P...)> {};
template <class R, class C, class... P>
struct SignatureOf<R (C::*)(P...) const noexcept> : SignatureOf<R (C::*)(P...)> {};
template <class R, class... P> struct SignatureOf<R (*)(P...)> : SignatureOf<R (Object::*)(P...)> {};

// Hands a value on to a parameter: as it is where the types fit, else checked or converted.
template <class To, class From> decltype(auto) passTo(From&& from)
{
    if constexpr (std::convertible_to<From&&, To>)
        return static_cast<To>(std::forward<From>(from));
    else
        return Value(from).template to<std::remove_cvref_t<To>>();
}

[[noreturn]] void raiseNullFunction();

// What the program is handed to call later: a method of an object, a free function, a lambda, or a
// script's function. It may declare fewer parameters than the caller offers.
//
//     later({this, &Popup::close});
//     later({this, [this, coins] { pay(coins); }});   // its owner lives as long as the callback is held
template <class R, class... A> class Function<R(A...)> {
public:
    Function() = default;
    Function(std::nullptr_t) {}
    template <class T, class M>
        requires std::is_member_function_pointer_v<M>
    Function(T* owner, M method) : _owner(owner), _self(static_cast<typename SignatureOf<M>::Owner*>(owner))
    {
        static_assert(sizeof method <= sizeof _method);
        std::memcpy(_method.data(), &method, sizeof method);
        _call = &Function::callMethod<M>;
        _count = int(SignatureOf<M>::count);
    }
    template <class T, class F>
        requires std::is_class_v<F>
    Function(T* owner, F lambda)
    {
        auto box = make<Box<F>>(Ref<Object>(owner->object()), std::move(lambda));
        _self = &box->lambda;
        _owner = box;
        _call = &Function::callLambda<F>;
        _count = int(SignatureOf<decltype(&F::operator())>::count);
    }
    template <class T, class M> Function(const Ref<T>& owner, M callee) : Function(&*owner, std::move(callee)) {}
    // A lambda without an owner can capture nothing.
    template <class F>
        requires(std::is_empty_v<F> && requires { &F::operator(); })
    Function(F lambda) : Function(+lambda)
    {
    }
    template <class S, class... B> Function(S (*function)(B...))
    {
        std::memcpy(_method.data(), &function, sizeof function);
        _call = &Function::callFree<S (*)(B...)>;
        _count = int(sizeof...(B));
    }
    template <class S> Function(const Function<S>& other) : Function(other.toCallable()) {}
    Function(Ref<Callable> callable);

    R operator()(A... arguments) const
    {
        if (!_call) [[unlikely]]
            raiseNullFunction();
        return _call(*this, std::forward<A>(arguments)...);
    }
    explicit operator bool() const { return _call; }
    int parameterCount() const { return isWrapped() ? callable()->parameterCount() : _count; }

    friend bool operator==(const Function& a, const Function& b)
    {
        return a._call == b._call && !a.isWrapped() ? a._owner == b._owner && a._method == b._method
                                                    : a._call && b._call && a.identity() == b.identity();
    }

    Callable::Identity identity() const
    {
        return isWrapped() ? callable()->identity() : Callable::Identity{_owner.get(), _method};
    }
    // The function as a value. Two of the same function are equal.
    Ref<Callable> toCallable() const;
    void visitReferences(ReferenceVisitor& visitor)
    {
        if (_owner && visitor.reference(_owner.get()))
            *this = nullptr;
    }

private:
    template <class F> struct Box : Object {
        Box(Ref<Object> owner, F lambda) : owner(std::move(owner)), lambda(std::move(lambda)) {}
        void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(owner); }
        Ref<Object> owner;
        F lambda;
    };

    // A callable that came from outside, and knows its own parameters.
    bool isWrapped() const { return _count < 0; }
    Callable* callable() const { return static_cast<Callable*>(_owner.get()); }

    template <class M> M method() const
    {
        M method;
        std::memcpy(&method, _method.data(), sizeof method);
        return method;
    }

    // Calls with as many of the arguments as the callee declares.
    template <class M, class Callee> static R callWith(Callee&& callee, A&&... arguments)
    {
        using S = SignatureOf<M>;
        static_assert(S::count <= sizeof...(A), "the callback declares more parameters than it will be given");
        auto all = std::forward_as_tuple(std::forward<A>(arguments)...);
        return [&]<size_t... I>(std::index_sequence<I...>) -> R {
            if constexpr (std::is_void_v<R>)
                callee(passTo<typename S::template Parameter<I>>(std::get<I>(std::move(all)))...);
            else
                return passTo<R>(callee(passTo<typename S::template Parameter<I>>(std::get<I>(std::move(all)))...));
        }(std::make_index_sequence<S::count>());
    }
    template <class M> static R callMethod(const Function& function, A... arguments)
    {
        auto* self = static_cast<typename SignatureOf<M>::Owner*>(function._self);
        M method = function.method<M>();
        return callWith<M>(
            [self, method]<class... B>(B&&... b) -> decltype(auto) { return (self->*method)(std::forward<B>(b)...); },
            std::forward<A>(arguments)...);
    }
    template <class F> static R callLambda(const Function& function, A... arguments)
    {
        return callWith<decltype(&F::operator())>(*static_cast<F*>(function._self), std::forward<A>(arguments)...);
    }
    template <class M> static R callFree(const Function& function, A... arguments)
    {
        return callWith<M>(function.method<M>(), std::forward<A>(arguments)...);
    }
    static R callCallable(const Function& function, A... arguments)
    {
        const Value values[sizeof...(A) + 1] = {Value(arguments)...};
        Callable* callable = function.callable();
        Value result = callable->call({values, std::min(size_t(callable->parameterCount()), sizeof...(A))});
        if constexpr (!std::is_void_v<R>)
            return result.to<R>();
    }

    Ref<Object> _owner;
    void* _self = nullptr;
    std::array<uintptr_t, 2> _method{};
    R (*_call)(const Function&, A...) = nullptr;
    int _count = 0;
};

// A function of the program's as scripts see it.
template <class R, class... A> class FunctionCallable final : public Callable {
public:
    explicit FunctionCallable(Function<R(A...)> function) : function(std::move(function)) {}

    int parameterCount() const override { return function.parameterCount(); }
    Identity identity() const override { return function.identity(); }
    void visitReferences(ReferenceVisitor& visitor) override { function.visitReferences(visitor); }

    Value call(Values arguments) override
    {
        return [&]<size_t... I>(std::index_sequence<I...>) -> Value {
            auto at = [&](size_t i) { return i < arguments.size() ? arguments[i] : Value(); };
            if constexpr (std::is_void_v<R>) {
                function(at(I).template to<std::remove_cvref_t<A>>()...);
                return {};
            } else {
                return function(at(I).template to<std::remove_cvref_t<A>>()...);
            }
        }(std::index_sequence_for<A...>());
    }

    Function<R(A...)> function;
};

template <class R, class... A> Ref<Callable> Function<R(A...)>::toCallable() const
{
    if (!_call)
        return nullptr;
    return isWrapped() ? Ref<Callable>(callable()) : make<FunctionCallable<R, A...>>(*this);
}

template <class R, class... A> Function<R(A...)>::Function(Ref<Callable> callable)
{
    if (!callable)
        return;
    if (auto* own = dynamic_cast<FunctionCallable<R, A...>*>(callable.get())) {
        *this = own->function;
        return;
    }
    _owner = callable;
    _call = &Function::callCallable;
    _count = -1;
}

template <class S> struct Converted<Function<S>> {
    static constexpr bool known = true;
    static Value toValue(const Function<S>& function) { return function.toCallable(); }
    static Function<S> fromValue(const Value& value) { return value.to<Ref<Callable>>(); }
};

// A function whatever its parameters are, called with a list of values. It is given no more than it declares.
//
//     tasks->appendMethod({this, &Room::enter}, {5});
class AnyFunction : public Ref<Callable> {
public:
    AnyFunction() = default;
    AnyFunction(std::nullptr_t) {}
    AnyFunction(Ref<Callable> callable) : Ref(std::move(callable)) {}
    template <class S> AnyFunction(const Function<S>& function) : Ref(function.toCallable()) {}
    template <class T, class F> AnyFunction(T* owner, F callee) : Ref(Typed<F>(owner, std::move(callee)).toCallable()) {}
    template <class T, class F> AnyFunction(const Ref<T>& owner, F callee) : AnyFunction(&*owner, std::move(callee)) {}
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
