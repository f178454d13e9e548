#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@CoinsLauncherTarget=id": the clip shows the player's balance, and coins that are sent to that id fly there.
class CoinsLauncherTargetCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<OrvixCommand> fromFrameLabel(Text label);
    explicit CoinsLauncherTargetCommand(Text targetId) : _targetId(std::move(targetId)) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _targetId;
};

// "@app_user_profile_image path.to.holder": the player's picture is shown there.
class PlayerProfileImageCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<PlayerProfileImageCommand> fromFrameLabel(Text label);
    explicit PlayerProfileImageCommand(Text path) : _path(std::move(path)) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _path;
};

// "@VolumeMuteToggleButton ": the clip is the button that switches all sounds off and on. It is pressed while they are
// off.
class VolumeMuteToggleButtonCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};
