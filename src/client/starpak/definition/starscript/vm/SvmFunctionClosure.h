#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// A script's function bound to its object: a value for scripts, and for the program a callable like any other. Two of
// the same function and object are equal, so that a listener can be removed again.
class SvmFunctionClosure final : public Callable {
    CLASS()
public:
    // Only inner functions have a source context: the call in which they were made.
    SvmFunctionClosure(Ref<SvmFunction> svmFunction, Ref<SvmClassInstance> classInstance,
        Ref<FunctionInvocationContext> sourceInvocationContext = nullptr);

    // What a function is given for a parameter that the program has left out.
    static constexpr const char* UNUSED_PARAMETER = "###_UnusedParameter_...._|_identified_summer_will_you_return|_###";
    // A function that declares more can't be handed to the program.
    static constexpr int MOST_PARAMETERS = 7;

    const Ref<SvmFunction> svmFunction;
    const Ref<SvmClassInstance> classInstance;
    const Ref<FunctionInvocationContext> sourceInvocationContext;

    // As a script calls it.
    Value invoke(Ref<Array> arguments = nullptr);
    Ref<Callable> getNativeFunctionProxy();

    // As the program calls it: an error comes out as a SvmError.
    UNLISTED Value call(Values arguments) override;
    UNLISTED int parameterCount() const override;
    UNLISTED Identity identity() const override;
    UNLISTED const Object* callbackOwner() const override { return classInstance.object(); }
};
