#include "starpak/externalCommands/SwitchByCommand.h"

#include "common/gui/StageHelper.h"
#include "starpak/utils/NativeStageMessage.h"
#include "starpak/utils/ObjectPaths.h"

// The properties in which a clip stores the last command of this kind, and the last value that the command has read.
static constexpr const char *kCommand = "$SwitchByCommand", *kLabel = "$SwitchByCommand_Label";

Ref<OrvixCommand> SwitchByCommand::fromFrameLabel(Text label) { return make<SwitchByCommand>(LabelPieces(label)[1]); }
Ref<OrvixCommand> SwitchByCommand::byBuddyAccessory(Text label)
{
    return make<SwitchByCommand>("@Root.accessory_" + LabelPieces(label)[1]);
}

void SwitchByCommand::invokeImpl(Ref<RaraClip> clip)
{
    clip->putClientProperty(kCommand, Ref(this));
    clip->removeClientProperty(kLabel);
    StageHelper::onAddedToStage(clip, {clip, [clip] { switchIfChanged(clip); }});
}

void SwitchByCommand::switchIfChanged(const Ref<RaraClip>& clip)
{
    auto command = clip->getClientProperty(kCommand).as<SwitchByCommand>();
    if (!command)
        return;
    Text label = ObjectPaths::fetchObjectByPath(clip, command->_path)->fetchLastMember().toText();
    if (clip->containsClientProperty(kLabel) && clip->getClientProperty(kLabel) == Value(label))
        return;
    clip->putClientProperty(kLabel, label);
    static bool alerted = false;
    if (!clip->gotoAndStopIfExists(label) && !std::exchange(alerted, true))
        NativeStageMessage::showNotification("@switch_by By did not find '" + label + "'");
}

void SwitchByCommand::refresh(Ref<RaraClip> clip)
{
    // An error in one clip must not keep the others from switching.
    turn([&] { switchIfChanged(clip); });
    for (int i = 0; i < clip->numChildren(); ++i)
        if (auto child = as<RaraClip>(clip->getChildAt(i)))
            refresh(child);
}
