#include "starpak/externalCommands/PlayerCommands.h"

#include "common/gui/tomahawk/CoinsLauncherUserBalanceView.h"
#include "common/utils/NumberUtils.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/utils/ObjectPaths.h"
#include "starpak/vibration/VibrationService.h"
#include "ui/application/ApplicationPm.h"

Ref<OrvixCommand> CoinsLauncherTargetCommand::fromFrameLabel(Text label)
{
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
    auto holder = ObjectPaths::fetchObjectByPath(clip, _path)->fetchLastMember().as<RaraClip>();
    if (holder && ApplicationPm::instance)
        ApplicationPm::instance->setAppUserProfileImage(holder);
}

Ref<VibrationOnceCommand> VibrationOnceCommand::fromFrameLabel(Text label)
{
    return make<VibrationOnceCommand>(NumberUtils::parseInt(LabelPieces::after(label, "="), 0));
}

void VibrationOnceCommand::invokeImpl(Ref<RaraClip>) { VibrationService::instance()->vibrateOnce(_durationMillis); }
