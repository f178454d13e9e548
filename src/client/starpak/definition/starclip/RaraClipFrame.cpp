/*
 * Creates the command list on first use, so frames without commands keep null.
 */
#include "starpak/definition/starclip/RaraClipFrame.h"

#include "starpak/definition/starclip/commands/OrvixCommand.h"

void RaraClipFrame::addCommand(Ref<OrvixCommand> command)
{
    if (!commands)
        commands = make<List<Ref<OrvixCommand>>>();
    commands->push(command);
}
