/*
 * Stores a function with its fixed arguments in a FunctionCaller and hands out one of its methods
 * as a callable. The create functions differ only in that method, which decides what the stored
 * function receives. Two of the three methods pass their arguments through callFunction(), where
 * the limit on their number applies.
 */
#include "common/utils/FunctionCaller.h"

constexpr int kMostArguments = 9;

FunctionCaller::FunctionCaller(AnyFunction function, Ref<Array> arguments)
    : _function(std::move(function)), _arguments(std::move(arguments))
{
}

template <class... P>
static Ref<Callable> closure(AnyFunction function, Rest arguments, Value (FunctionCaller::*call)(P...))
{
    Function<Value(P...)> closure(make<FunctionCaller>(function, arguments), call);
    closure.endWith(function.callbackOwner());
    return closure.toCallable();
}

Ref<Callable> FunctionCaller::create(AnyFunction function, Rest arguments)
{
    return closure(function, arguments, &FunctionCaller::invoke);
}

Ref<Callable> FunctionCaller::createWithCaller(AnyFunction function, Rest arguments)
{
    return closure(function, arguments, &FunctionCaller::callWithCaller);
}

Ref<Callable> FunctionCaller::createToReceiveParams(AnyFunction function, Rest arguments)
{
    return closure(function, arguments, &FunctionCaller::callWithParams);
}

Value FunctionCaller::callFunction(AnyFunction function, Ref<Array> arguments)
{
    if (!arguments)
        return function();
    return arguments->size() <= kMostArguments ? function(arguments->items()) : nullptr;
}

Value FunctionCaller::callWithCaller(Value first, Value second, Value third, Value fourth, Value fifth)
{
    // Each call gets a new list, which replaces that of the call before. It has five entries in
    // every case, with null for each undefined argument.
    _originalFunctionArgs = make<Array>();
    for (auto& value : {first, second, third, fourth, fifth})
        _originalFunctionArgs->push(value.isUndefined() ? nullptr : value);
    const Value caller = Ref(this);
    // The fixed arguments aren't passed here; the function can read them from arguments() of the
    // caller it receives.
    return _function({&caller, 1});
}

Value FunctionCaller::callWithParams(Value first, Value second, Value third)
{
    auto all = make<Array>();
    // Undefined parameters are left out, so the fixed arguments follow directly: a call with
    // (event) and the fixed arguments (room, 5) gives (event, room, 5). Both kinds count towards
    // the limit, so three parameters and seven fixed arguments make ten, and the function isn't
    // called.
    for (auto& value : {first, second, third})
        if (!value.isUndefined())
            all->push(value);
    if (_arguments)
        all->append(*_arguments);
    return callFunction(_function, all);
}
