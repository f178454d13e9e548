#pragma once

#include "starpak/definition/starclip/commands/OrvixCommand.h"
#include "starpak/ui/RaraClip.h"

// Ends the list of commands that is running, and nothing else.
class TerminateCodeExecutionRequest : public Error {
public:
    TerminateCodeExecutionRequest() : Error("The commands end here") {}
};

class RaraClipCommandInvoker : public Object {
    CLASS()
public:
    static void invokeFunctionCommands(Ref<RaraClip> clip, Ref<List<Ref<OrvixCommand>>> commands);
    // Without catching the request to end. Null is an empty list.
    static void invokeCommandsImpl(Ref<RaraClip> clip, Ref<List<Ref<OrvixCommand>>> commands);
};
