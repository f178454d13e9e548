#pragma once

#include "runtime/Runtime.h"

// What to do when something is over: call a function, dispatch a signal, or nothing if it is null.
class FunctionOrSignal {
public:
    FunctionOrSignal() = default;
    FunctionOrSignal(std::nullptr_t) {}
    template <class... A> FunctionOrSignal(const Ref<Signal<A...>>& signal) : signal(signal) {}
    template <class S> FunctionOrSignal(const Function<S>& function) : function(function) {}
    FunctionOrSignal(AnyFunction function) : function(std::move(function)) {}
    template <class T, class F> FunctionOrSignal(T* owner, F callee) : function(owner, std::move(callee)) {}
    template <class T, class F>
    FunctionOrSignal(const Ref<T>& owner, F callee) : function(owner, std::move(callee))
    {
    }
    template <class F>
        requires(std::is_empty_v<F> && requires { &F::operator(); })
    FunctionOrSignal(F lambda) : function(lambda)
    {
    }

    explicit operator bool() const { return function || signal; }
    // Returns a function that calls the function or dispatches the signal.
    AnyFunction toFunction() const { return signal ? AnyFunction(signal->dispatcher()) : function; }

    AnyFunction function;
    Ref<SignalBase> signal;
};

template <> struct Converted<FunctionOrSignal> {
    static constexpr bool known = true;
    static Value toValue(const FunctionOrSignal& callback);
    static FunctionOrSignal fromValue(const Value& value);
};
