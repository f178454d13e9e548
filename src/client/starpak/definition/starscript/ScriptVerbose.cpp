/*
 * Passes each message to the debug log and the breakpoint check, then appends it to a list that is
 * never cleared here.
 */
#include "starpak/definition/starscript/ScriptVerbose.h"

#include "common/utils/ScriptingUtils.h"

constinit Log ScriptVerbose::logger("ScriptVerbose");

Ref<List<Text>> ScriptVerbose::verboseLog()
{
    static const auto& all = *new Ref(make<List<Text>>());
    return all;
}

void ScriptVerbose::log(Text message)
{
    logger.debug("{0}", message);
    ScriptingUtils::breakpointOnCommand(message);
    verboseLog()->push(message);
}
