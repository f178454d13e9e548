/*
 * Runs a list of commands on one clip in list order; invokeFunctionCommands turns a
 * TerminateCodeExecutionRequest into a quiet early end, while other errors reach the caller.
 */
#include "starpak/ui/RaraClipCommandInvoker.h"

void RaraClipCommandInvoker::invokeFunctionCommands(Ref<RaraClip> clip, Ref<List<Ref<OrvixCommand>>> commands)
{
    try {
        invokeCommandsImpl(clip, commands);
    } catch (const TerminateCodeExecutionRequest&) {
    }
}

void RaraClipCommandInvoker::invokeCommandsImpl(Ref<RaraClip> clip, Ref<List<Ref<OrvixCommand>>> commands)
{
    if (!commands)
        return;
    for (auto command : commands)
        command->invoke(clip);
}
