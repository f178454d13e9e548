/*
 * Lets a script's function be called from two sides. Scripts use invoke(), while the application
 * uses call(), which fills in missing arguments and runs the function through SvmError::guard().
 * Both end in the function's own invoke() with the same object and source context.
 */
#include "starpak/definition/starscript/vm/SvmFunctionClosure.h"

#include "starpak/definition/starscript/ScriptVerbose.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "starpak/definition/starscript/vm/SvmError.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

SvmFunctionClosure::SvmFunctionClosure(Ref<SvmFunction> svmFunction, Ref<SvmClassInstance> classInstance,
    Ref<FunctionInvocationContext> sourceInvocationContext)
    : svmFunction(std::move(svmFunction)), classInstance(std::move(classInstance)),
      sourceInvocationContext(std::move(sourceInvocationContext))
{
}

Value SvmFunctionClosure::invoke(Ref<Array> arguments)
{
    ScriptEntry entry;
    return svmFunction->invoke(
        classInstance, sourceInvocationContext, arguments ? Values(arguments->items()) : Values());
}

int SvmFunctionClosure::parameterCount() const { return svmFunction->code()->parameters->size(); }

// An inner function depends on the call that created it, so its closure equals only itself.
// Otherwise the object and the function decide, so that two separately created closures are equal.
Callable::Identity SvmFunctionClosure::identity() const
{
    if (sourceInvocationContext)
        return {this, {}};
    return {classInstance.get(), {reinterpret_cast<uintptr_t>(svmFunction.get()), 0}};
}

Ref<Callable> SvmFunctionClosure::getNativeFunctionProxy()
{
    if (parameterCount() > MOST_PARAMETERS)
        throw Error("Max of 7 args");
    return this;
}

Value SvmFunctionClosure::call(Values arguments)
{
    // The limit must be checked first, because the array below has room for just MOST_PARAMETERS
    // values.
    getNativeFunctionProxy();
    if (ScriptVerbose::isVerboseEnabled())
        ScriptVerbose::log("NativeFunction is calling: " + svmFunction->formatName());
    Value all[MOST_PARAMETERS];
    const size_t count = size_t(parameterCount());
    // With 3 parameters and 1 argument, the last 2 places get UNUSED_PARAMETER. The view then
    // points to the local array, which lives until the call has returned. Surplus arguments are
    // passed on unchanged.
    if (arguments.size() < count) {
        std::copy(arguments.begin(), arguments.end(), all);
        std::fill(all + arguments.size(), all + count, Value(UNUSED_PARAMETER));
        arguments = {all, count};
    }
    return SvmError::guard(SvmStackFrameType::NativeFunctionProxy,
        [&] { return svmFunction->invoke(classInstance, sourceInvocationContext, arguments); });
}
