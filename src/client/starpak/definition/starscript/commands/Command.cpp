#include "starpak/definition/starscript/commands/Command.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

Command::~Command() { RaraUtils::forget(this); }

Completion Command::execute(FunctionInvocationContext&) { throw Error("abstract"); }

Text Command::toString() const { throw Error("You must override 'toString' in (" + classOf().simpleName() + ")"); }

Completion Command::runAll(const Ref<Statements>& commands, FunctionInvocationContext& context)
{
    // Nobody changes a list that a function has; a hot reload brings another one.
    for (auto& command : commands->items()) {
        RaraUtils::executing(command.get(), context.sourceFunction().get());
        SvmStackTrace::setLine(command.get()->sourceLine);
        Completion end = command.get()->execute(context);
        if (end != Completion::Normal)
            return end;
    }
    return Completion::Normal;
}

Text blockText(const Ref<Statements>& commands)
{
    Text all = "{ ";
    for (auto command : commands)
        all += command->toString() + " ";
    return all + "}";
}
