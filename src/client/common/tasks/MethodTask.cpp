/*
 * Runs a stored function as one step of a group. The arguments are put together anew at each
 * execution; a synchronous call is followed at once by the complete signal, while an asynchronous
 * function is handed that signal and ends the step itself.
 */
#include "common/tasks/MethodTask.h"

constexpr int kMostArguments = 10;

MethodTask::MethodTask(Text name, AnyFunction function, Ref<Array> arguments, bool isAsync)
    : _name(std::move(name)), _function(std::move(function)), _arguments(std::move(arguments)), _isAsync(isAsync)
{
}

Ref<MethodTask> MethodTask::create(AnyFunction function, Ref<Array> arguments)
{
    return make<MethodTask>("", function, arguments, false);
}

Ref<MethodTask> MethodTask::createAsync(AnyFunction function, Ref<Array> arguments)
{
    return make<MethodTask>("", function, arguments, true);
}

void MethodTask::executeImpl(Ref<ExecutionContext>)
{
    if (_made.hasEndedSince(_function.callbackOwner())) {
        dispatchComplete();
        return;
    }
    auto arguments = _arguments;
    if (_isAsync) {
        // Insert into a copy, because a second run would otherwise find the signal of the first
        // still in the stored array.
        arguments = arguments->copy();
        arguments->insert(0, getCompleteSignal());
    }
    // The inserted signal counts too, so an asynchronous function can take at most 9 arguments of
    // its own.
    if (arguments && arguments->size() > kMostArguments)
        throw Error("MethodTask does not support more than 10 parameters");
    _function(arguments ? Values(arguments->items()) : Values());
    if (!_isAsync)
        dispatchComplete();
}

Text MethodTask::description()
{
    return toString() + ": running method: " + _name + "      ;  passing-signal-param=" + Text::of(_isAsync);
}
