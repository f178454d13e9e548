#include "starpak/definition/starscript/commands/Loops.h"

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// Runs the body of a loop once; answers whether the loop ends, and how.
static bool ends(Completion& how)
{
    YoungObjects::free();
    if (how == Completion::Return)
        return true;
    bool isBreak = how == Completion::Break;
    how = Completion::Normal;
    return isBreak;
}

Completion WhileLoopCommand::execute(FunctionInvocationContext& context)
{
    Completion end = Completion::Normal;
    while (condition->evaluate(context).toBoolean()) {
        end = runAll(commands, context);
        if (ends(end))
            break;
    }
    return end;
}
Text WhileLoopCommand::toString() const { return "while (" + condition->toString() + ") " + blockText(commands); }

Completion DoWhileCommand::execute(FunctionInvocationContext& context)
{
    Completion end = Completion::Normal;
    do {
        end = runAll(commands, context);
    } while (!ends(end) && condition->evaluate(context).toBoolean());
    return end;
}
Text DoWhileCommand::toString() const
{
    return "do " + blockText(commands) + " while (" + condition->toString() + ");";
}

Completion ForLoopCommand::execute(FunctionInvocationContext& context)
{
    Completion end = Completion::Normal;
    for (runAll(start, context); !condition || condition->evaluate(context).toBoolean(); runAll(step, context)) {
        end = runAll(commands, context);
        if (ends(end))
            break;
    }
    return end;
}
Text ForLoopCommand::toString() const
{
    return "for (" + blockText(start) + " " + (condition ? condition->toString() : Text("")) + "; " + blockText(step)
        + ") " + blockText(commands);
}

Completion ForEachCommand::execute(FunctionInvocationContext& context)
{
    Completion end = Completion::Normal;
    const Value all = collection->evaluate(context);
    NameCache cache;
    for (Value item : overKeys ? keysIn(all) : valuesIn(all)) {
        if (type)
            context.declare(name, *type, item);
        else
            context.assign(name, cache, item);
        end = runAll(commands, context);
        if (ends(end))
            break;
    }
    return end;
}
Text ForEachCommand::toString() const
{
    return Text(overKeys ? "for (" : "for each (") + (type ? "var " : "") + name + " in " + collection->toString()
        + ") " + blockText(commands);
}
