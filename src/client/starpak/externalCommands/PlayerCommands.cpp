/*
 * Frame commands that connect a clip with the player's balance, picture or sound setting. A frame
 * can be shown many times, so each command marks its clip with a client property and does its
 * setup once per clip.
 */
#include "starpak/externalCommands/PlayerCommands.h"

#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherUserBalanceView.h"
#include "gameBase/GameGlobalVolume.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/utils/ObjectPaths.h"
#include "ui/application/ApplicationPm.h"

Ref<OrvixCommand> CoinsLauncherTargetCommand::fromFrameLabel(Text label)
{
    // Without "=" there is no target id, so the label gets a command that does nothing.
    if (!label.contains("="))
        return make<NoOpCommand>();
    return make<CoinsLauncherTargetCommand>(LabelPieces::after(label, "="));
}

void CoinsLauncherTargetCommand::invokeImpl(Ref<RaraClip> clip)
{
    static constexpr const char* kInstalled = "CoinsLauncherTargetCommand.Installed";
    if (clip->containsClientProperty(kInstalled))
        return;
    clip->putClientProperty(kInstalled, "yes");
    make<CoinsLauncherUserBalanceView>(clip, _targetId);
}

Ref<PlayerProfileImageCommand> PlayerProfileImageCommand::fromFrameLabel(Text label)
{
    return make<PlayerProfileImageCommand>(LabelPieces(label)[1]);
}

void PlayerProfileImageCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (installed(clip, "PlayerProfileImageCommand"))
        return;
    // The path starts at the clip with the command. If its last member isn't a clip, no picture is
    // set.
    auto holder = ObjectPaths::fetchObjectByPath(clip, _path)->fetchLastMember().as<RaraClip>();
    if (holder && ApplicationPm::instance)
        ApplicationPm::instance->setAppUserProfileImage(holder);
}

static void toggle(Ref<SmartButton> button)
{
    button->setPressed(!button->pressed());
    // The volume follows the button's new state: pressed gives 0, and released gives 1, whatever
    // the volume was before.
    GameGlobalVolume::setGlobalSoundVolume(button->pressed() ? 0 : 1);
}

void VolumeMuteToggleButtonCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (installed(clip, "VolumeMuteToggleButtonCommand"))
        return;
    auto button = SmartButton::fromClip(clip);
    // The sound may already be off when this button appears. toggle() reverses the button's state,
    // so a wrong start value would make the first click repeat the current volume.
    button->setPressed(GameGlobalVolume::globalSoundVolume() == 0);
    button->clickedWithButton()->add(&toggle);
}
