/*
 * Supplies the defaults for statements and the text of a block. A type without its own code()
 * makes the coder fail, and one without toString() throws.
 */
#include "starpak/definition/starscript/commands/Command.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/vm/Coder.h"

Command::~Command() { RaraUtils::forget(this); }

void Command::code(Coder& coder) { coder.fail("abstract"); }

Text Command::toString() const { throw Error("You must override 'toString' in (" + classOf().simpleName() + ")"); }

Text blockText(const Ref<Statements>& commands)
{
    Text all = "{ ";
    for (auto command : commands)
        all += command->toString() + " ";
    return all + "}";
}
