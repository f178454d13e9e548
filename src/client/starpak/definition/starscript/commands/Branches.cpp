#include "starpak/definition/starscript/commands/Branches.h"

#include "starpak/definition/starscript/expressions/Operators.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

Completion SvmIfCommand::execute(FunctionInvocationContext& context)
{
    return runAll(condition->evaluate(context).toBoolean() ? commands : otherwise, context);
}
Text SvmIfCommand::toString() const
{
    return "if (" + condition->toString() + ") " + blockText(commands)
        + (otherwise->isEmpty() ? Text("") : " else " + blockText(otherwise));
}

Completion SvmSwitchCase::execute(FunctionInvocationContext& context) { return runAll(commands, context); }
Text SvmSwitchCase::toString() const
{
    return (value ? "case " + value->toString() : Text("default")) + ": " + blockText(commands);
}

Completion SvmSwitchCommand::execute(FunctionInvocationContext& context)
{
    const Value wanted = value->evaluate(context);
    auto& all = cases->items();
    auto isWanted = [&](auto& one) {
        return one->value && combined(Operator::Same, wanted, one->value->evaluate(context)).toBoolean();
    };
    auto from = std::find_if(all.begin(), all.end(), isWanted);
    if (from == all.end())
        from = std::find_if(all.begin(), all.end(), [](auto& one) { return !one->value; });
    for (; from != all.end(); ++from) {
        Completion end = (*from)->execute(context);
        if (end == Completion::Break)
            return Completion::Normal;
        if (end != Completion::Normal)
            return end;
    }
    return Completion::Normal;
}
Text SvmSwitchCommand::toString() const
{
    Text all = "switch (" + value->toString() + ") { ";
    for (auto one : cases)
        all += one->toString() + " ";
    return all + "}";
}

Completion ReturnCommand::execute(FunctionInvocationContext& context)
{
    context.result = value ? value->evaluate(context) : Value(nullptr);
    return Completion::Return;
}
Text ReturnCommand::toString() const { return value ? "return " + value->toString() + ";" : Text("return;"); }

Completion ThrowCommand::execute(FunctionInvocationContext& context)
{
    Value thrown = value->evaluate(context);
    auto error = thrown.as<ErrorValue>();
    if (!error)
        throw ThrownValue(thrown);
    if (error->thrown)
        std::rethrow_exception(error->thrown);
    throw error->error;
}
Text ThrowCommand::toString() const { return "throw " + value->toString() + ";"; }

static Value caught(const std::exception& exception)
{
    if (auto* thrown = dynamic_cast<const ThrownValue*>(&exception))
        return thrown->value;
    return make<ErrorValue>(Error::from(exception), std::current_exception());
}

Completion TryCommand::runWithCatch(FunctionInvocationContext& context)
{
    if (errorName.isNull())
        return runAll(commands, context);
    const int position = SvmStackTrace::getCurrentPosition();
    Value error;
    try {
        return runAll(commands, context);
    } catch (const std::exception& exception) {
        SvmStackTrace::restorePosition(position);
        error = caught(exception);
    }
    context.declare(errorName, *ClassType::Type_Object(), error);
    return runAll(onError, context);
}

Completion TryCommand::execute(FunctionInvocationContext& context)
{
    if (atEnd->isEmpty())
        return runWithCatch(context);
    const int position = SvmStackTrace::getCurrentPosition();
    Completion end;
    try {
        end = runWithCatch(context);
    } catch (...) {
        SvmStackTrace::restorePosition(position);
        // A return in there takes the place of the error.
        if (Completion last = runAll(atEnd, context); last != Completion::Normal)
            return last;
        throw;
    }
    Value result = context.result;
    Completion last = runAll(atEnd, context);
    if (last != Completion::Normal)
        return last;
    context.result = result;
    return end;
}
Text TryCommand::toString() const
{
    return "try " + blockText(commands)
        + (errorName.isNull() ? Text("") : " catch (" + errorName + ") " + blockText(onError))
        + (atEnd->isEmpty() ? Text("") : " finally " + blockText(atEnd));
}
