/*
 * Runs named blocks of commands, conditional lists, callable members and script objects for a
 * clip. Paths are resolved from the clip at the moment a command runs, so the same command can act
 * on different objects for different clips. A block is looked up in the definition of the clip to
 * which the path leads, and its commands then run on that clip. Ending a block early works by an
 * exception, which passes through the conditional command and so leaves the block around it too.
 */
#include "starpak/definition/starclip/commands/FunctionCommands.h"

#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/ClipNesting.h"
#include "starpak/ui/RaraClipCommandInvoker.h"
#include "starpak/utils/ObjectPaths.h"

// An empty list gives an empty record, not null.
Ref<Record> OrvixGetterFunction::toDictionary(Ref<List<Ref<OrvixGetterFunction>>> list)
{
    if (!list)
        return nullptr;
    auto values = make<Record>();
    for (auto getter : list)
        values->set(getter->name, getter->value);
    return values;
}

void CallFunctionCommand::invokeFunction(Ref<RaraClip> clip, Text path)
{
    // This local object lives until the method returns, so it spans the commands of the block and
    // the calls that they make in turn.
    ClipNesting nesting(clip->pak());
    auto place = ObjectPaths::fetchObjectByPath(clip, path);
    auto target = place->raraClip();
    Text name = place->lastPathMember();
    // The loop doesn't stop at a match, so blocks with the same name run one after the other. If
    // no block has the name, nothing happens and no error is thrown.
    if (auto functions = target->definition()->orvixFunctions)
        for (auto function : functions)
            if (auto block = as<CodeBlockFunction>(function); block && block->functionName == name)
                RaraClipCommandInvoker::invokeFunctionCommands(target, block->commands);
}

void TerminateCodeBlockCommand::invoke(Ref<RaraClip>) { throw TerminateCodeExecutionRequest(); }

Ref<ConditionOperator> ConditionOperator::fromCode(int code)
{
    // The code is the position of the constant, so a new order of the constants would change what
    // stored conditions mean.
    auto found = constantAt<ConditionOperator>(code);
    if (!found)
        throw Error(Text("Unknown comparison: ") + code);
    return found;
}

bool IfCommandCondition::isMet(Ref<RaraClip> clip) const
{
    Value left = ObjectPaths::fetchObjectByPath(clip, path)->fetchLastMember();
    Value right = ObjectPaths::computeVelocityIfPossible(clip, value);
    double a = left.toNumber(), b = right.toNumber();
    if (comparison == ConditionOperator::Less)
        return a < b;
    if (comparison == ConditionOperator::LessOrEqual)
        return a <= b;
    if (comparison == ConditionOperator::Greater)
        return a > b;
    if (comparison == ConditionOperator::GreaterOrEqual)
        return a >= b;
    // Only the four order comparisons use the numbers; equality compares the values themselves.
    // For NotEqual the right side is false, so values that differ give false == false, which is
    // true.
    return (left == right) == (comparison == ConditionOperator::Equal);
}

void IfCommand::invoke(Ref<RaraClip> clip)
{
    auto& all = conditions->items();
    // Without conditions this is true, so the first list runs. The choice is made before any
    // command runs, so commands that change the compared values don't affect it.
    bool met = std::all_of(all.begin(), all.end(), [&](auto& condition) { return condition->isMet(clip); });
    // The commands run as part of the surrounding block, so that a command can also stop that block.
    for (auto command : met ? commands : otherwise)
        command->invoke(clip);
}

void IfCommand::destroy()
{
    conditions = nullptr;
    commands = nullptr;
    otherwise = nullptr;
}

void RunNativeFunctionCommand::invoke(Ref<RaraClip> clip)
{
    auto function = ObjectPaths::fetchObjectByPath(clip, path)->fetchLastMember().as<Callable>();
    if (!function)
        throw Error("There is no function " + path + " for the clip " + clip->getFullyQualifiedName());
    // Arguments are computed at each call, so a text such as "${path}" passes the current value. A
    // null array means a call without arguments.
    std::vector<Value> values;
    if (arguments)
        for (Value argument : arguments)
            values.push_back(ObjectPaths::computeVelocityIfPossible(clip, argument));
    function->call(values);
}

void RunScriptCommand::invoke(Ref<RaraClip> clip)
{
    // Each run creates a new object, so fields of the script object don't carry over to the next
    // run.
    Value script = RaraPakLibrary::createInstance(className);
    auto run = script.toObject()->getReflectedProperty(function).as<Callable>();
    if (!run)
        throw Error("The script " + className + " has no function " + function);
    run->call(std::array<Value, 1>{Value(clip)});
}
