/*
 * Creates the commands that turn clips into buttons and switch them on or off. Both go through
 * SmartButton::fromClip(), so a clip can be enabled or disabled without an earlier "@SmartButton".
 */
#include "starpak/externalCommands/ButtonCommands.h"

#include "common/gui/SmartButton.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/utils/ObjectPaths.h"

Ref<InitSmartButtonCommand2> InitSmartButtonCommand2::shared()
{
    static auto& command = *new Ref(make<InitSmartButtonCommand2>());
    return command;
}

void InitSmartButtonCommand2::invokeImpl(Ref<RaraClip> clip) { SmartButton::fromClip(clip); }

Ref<OrvixCommand> EnableDisableCommand::fromFrameLabel(Text label)
{
    LabelPieces words(label);
    if (words[0] != "@enable" && words[0] != "@disable")
        return make<NoOpCommand>();
    return make<EnableDisableCommand>(words[1], words[0] == "@enable");
}

void EnableDisableCommand::invokeImpl(Ref<RaraClip> clip)
{
    // A path that doesn't end at a clip is ignored.
    if (auto target = ObjectPaths::fetchObjectByPath(clip, _path)->fetchLastMember().as<RaraClip>())
        SmartButton::fromClip(target)->setEnabled(_enabled);
}
