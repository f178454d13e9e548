#include "starpak/definition/starscript/commands/Command.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

Command::~Command() { RaraUtils::forget(this); }

Completion Command::execute(FunctionInvocationContext&) { throw Error("abstract"); }

Text Command::toString() const { throw Error("You must override 'toString' in (" + classOf().simpleName() + ")"); }

Completion Command::runAll(const Ref<Statements>& commands, FunctionInvocationContext& context)
{
    auto& all = commands->items();
    for (size_t i = 0; i < all.size(); ++i) {
        Command* command = all[i].get();
        RaraUtils::executing(command, context.sourceFunction().get());
        SvmStackTrace::setLine(command->sourceLine);
        Completion end = command->execute(context);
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
