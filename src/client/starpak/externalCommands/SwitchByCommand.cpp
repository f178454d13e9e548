#include "starpak/externalCommands/SwitchByCommand.h"

#include "common/gui/StageHelper.h"
#include "starpak/utils/NativeStageMessage.h"
#include "starpak/utils/ObjectPaths.h"

// The property in which a clip stores the last command of this kind.
static constexpr const char* kCommand = "$SwitchByCommand";

Ref<OrvixCommand> SwitchByCommand::fromFrameLabel(Text label) { return make<SwitchByCommand>(LabelPieces(label)[1]); }
Ref<OrvixCommand> SwitchByCommand::byBuddyAccessory(Text label)
{
    return make<SwitchByCommand>("@Root.accessory_" + LabelPieces(label)[1]);
}

void SwitchByCommand::invokeImpl(Ref<RaraClip> clip)
{
    clip->putClientProperty(kCommand, Ref(this));
    StageHelper::onAddedToStage(clip, {clip, [clip] { switchAgain(clip); }});
}

void SwitchByCommand::switchAgain(const Ref<RaraClip>& clip)
{
    if (auto command = clip->getClientProperty(kCommand).as<SwitchByCommand>())
        command->switchClip(clip);
}

void SwitchByCommand::switchClip(const Ref<RaraClip>& clip) const
{
    Text label = ObjectPaths::fetchObjectByPath(clip, _path)->fetchLastMember().toText();
    static bool alerted = false;
    if (!clip->gotoAndStopIfExists(label) && !std::exchange(alerted, true))
        NativeStageMessage::showNotification("@switch_by By did not find '" + label + "'");
}

void SwitchByCommand::refresh(Ref<RaraClip> clip)
{
    switchAgain(clip);
    for (int i = 0; i < clip->numChildren(); ++i)
        if (auto child = as<RaraClip>(clip->getChildAt(i)))
            refresh(child);
}
