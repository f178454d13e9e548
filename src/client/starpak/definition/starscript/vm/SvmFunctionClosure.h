#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// A script's function together with its object. Scripts use it as a value, and the application can call it like any
// other callback. Two closures of the same function and object are equal, so that a listener can be removed again.
class SvmFunctionClosure final : public Callable {
    CLASS()
public:
    // Connects the function with its object. The source context is the call in which an inner function was created.
    // Other functions have none.
    SvmFunctionClosure(Ref<SvmFunction> svmFunction, Ref<SvmClassInstance> classInstance,
        Ref<FunctionInvocationContext> sourceInvocationContext = nullptr);

    // The value of a parameter that the application hasn't passed.
    static constexpr const char* UNUSED_PARAMETER = "###_UnusedParameter_...._|_identified_summer_will_you_return|_###";
    // The largest number of parameters of a function that the application can call.
    static constexpr int MOST_PARAMETERS = 7;

    const Ref<SvmFunction> svmFunction;
    const Ref<SvmClassInstance> classInstance;
    const Ref<FunctionInvocationContext> sourceInvocationContext;

    // Calls the function. Used by scripts.
    Value invoke(Ref<Array> arguments = nullptr);
    Ref<Callable> getNativeFunctionProxy();

    // Calls the function for the application's own code. Throws errors as SvmError.
    UNLISTED Value call(Values arguments) override;
    UNLISTED int parameterCount() const override;
    UNLISTED Identity identity() const override;
    UNLISTED const Object* callbackOwner() const override { return classInstance.object(); }
};
