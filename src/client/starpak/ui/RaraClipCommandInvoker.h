#pragma once

#include "starpak/definition/starclip/commands/OrvixCommand.h"
#include "starpak/ui/RaraClip.h"

// Thrown by a command of a clip to skip the commands after it in the same list.
class TerminateCodeExecutionRequest : public Error {
public:
    TerminateCodeExecutionRequest() : Error("A command has stopped the commands of this frame") {}
};

// Runs the commands that clips have in their frames.
class RaraClipCommandInvoker : public Object {
    CLASS()
public:
    static void invokeFunctionCommands(Ref<RaraClip> clip, Ref<List<Ref<OrvixCommand>>> commands);
    // Runs the commands in the list. Doesn't catch a TerminateCodeExecutionRequest. If the list is null, nothing is
    // run.
    static void invokeCommandsImpl(Ref<RaraClip> clip, Ref<List<Ref<OrvixCommand>>> commands);
};
