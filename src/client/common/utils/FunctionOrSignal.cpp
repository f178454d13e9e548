/*
 * Converts callbacks to and from untyped values. A signal takes precedence when a callback is
 * turned into a value; in the other direction null gives an empty callback, and a value that is
 * neither function nor signal throws.
 */
#include "common/utils/FunctionOrSignal.h"

Value Converted<FunctionOrSignal>::toValue(const FunctionOrSignal& callback)
{
    return callback.signal ? Value(callback.signal) : Value(callback.function);
}

FunctionOrSignal Converted<FunctionOrSignal>::fromValue(const Value& value)
{
    FunctionOrSignal callback;
    callback.signal = value.as<SignalBase>();
    callback.function = value.as<Callable>();
    if (!callback && !value.isNull())
        throw Error("functionOrSignal must be either a Function or a Signal");
    return callback;
}
