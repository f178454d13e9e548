#pragma once

#include "runtime/Runtime.h"

// Creates a function that calls another one with fixed arguments. It can be used as a listener:
//
//     button->clicked->add(FunctionCaller::create({this, &Lobby::enter}, {room}));
class FunctionCaller : public Object {
    CLASS()
public:
    explicit FunctionCaller(AnyFunction function, Ref<Array> arguments = nullptr);

    // Returns a function that calls `function` with the fixed arguments only.
    static Ref<Callable> create(AnyFunction function, Rest arguments = {});
    // Returns a function that calls `function` with the FunctionCaller as its argument. `function` can read the
    // arguments of the call from originalFunctionArgs().
    static Ref<Callable> createWithCaller(AnyFunction function, Rest arguments = {});
    // Returns a function that calls `function` with the arguments of the call, followed by the fixed ones.
    static Ref<Callable> createToReceiveParams(AnyFunction function, Rest arguments = {});

    // Calls the function with the elements of the list. Does nothing and returns null if there are more than nine.
    static Value callFunction(AnyFunction function, Ref<Array> arguments = nullptr);
    Value invoke() { return callFunction(_function, _arguments); }

    PROPERTY Ref<Array> arguments() const { return _arguments; }
    PROPERTY Ref<Array> originalFunctionArgs() const { return _originalFunctionArgs; }
    // Any data that the called function wants to keep here. This class doesn't use it.
    PROPERTY Ref<Dictionary> extraData() const { return _extraData; }

private:
    Value callWithCaller(Value first, Value second, Value third, Value fourth, Value fifth);
    Value callWithParams(Value first, Value second, Value third);

    AnyFunction _function;
    Ref<Array> _arguments;
    Ref<Dictionary> _extraData = make<Dictionary>();
    Ref<Array> _originalFunctionArgs;
};
