#pragma once

#include "starpak/definition/starclip/commands/OrvixCommand.h"
#include "starpak/ui/RaraClip.h"

// Thrown by a command to skip the rest of the list that is running.
class TerminateCodeExecutionRequest : public Error {
public:
    TerminateCodeExecutionRequest() : Error("A command has stopped the commands of this frame") {}
};

// Runs lists of frame commands.
class RaraClipCommandInvoker : public Object {
    CLASS()
public:
    static void invokeFunctionCommands(Ref<RaraClip> clip, Ref<List<Ref<OrvixCommand>>> commands);
    // Runs the commands in the list. Doesn't catch a TerminateCodeExecutionRequest. If the list is null, nothing is
    // run.
    static void invokeCommandsImpl(Ref<RaraClip> clip, Ref<List<Ref<OrvixCommand>>> commands);
};
