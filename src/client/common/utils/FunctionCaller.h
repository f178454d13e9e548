#pragma once

#include "runtime/Runtime.h"

// Binds a function to arguments. What it makes is a function that ignores, keeps or prepends what it is called
// with: a listener that needs no parameters of its own.
//
//     button->clicked->add(FunctionCaller::create({this, &Lobby::enter}, {room}));
class FunctionCaller : public Object {
    CLASS()
public:
    explicit FunctionCaller(AnyFunction function, Ref<Array> arguments = nullptr);

    // Ignores what it is called with.
    static Ref<Callable> create(AnyFunction function, Rest arguments = {});
    // The function gets the caller itself, which keeps what it was called with in originalFunctionArgs.
    static Ref<Callable> createWithCaller(AnyFunction function, Rest arguments = {});
    // What it is called with comes first, the bound arguments after it.
    static Ref<Callable> createToReceiveParams(AnyFunction function, Rest arguments = {});

    // The elements of the list become the arguments. More than nine call nothing, and give null.
    static Value callFunction(AnyFunction function, Ref<Array> arguments = nullptr);
    Value invoke() { return callFunction(_function, _arguments); }

    PROPERTY Ref<Array> arguments() const { return _arguments; }
    PROPERTY Ref<Array> originalFunctionArgs() const { return _originalFunctionArgs; }
    // Free for the function.
    PROPERTY Ref<Dictionary> extraData() const { return _extraData; }

private:
    Value callWithCaller(Value first, Value second, Value third, Value fourth, Value fifth);
    Value callWithParams(Value first, Value second, Value third);

    AnyFunction _function;
    Ref<Array> _arguments;
    Ref<Dictionary> _extraData = make<Dictionary>();
    Ref<Array> _originalFunctionArgs;
};
