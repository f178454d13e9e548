#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@CoinsLauncherTarget=id" shows the player's balance in the clip. Coins that are sent to this id fly there.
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

// "@app_user_profile_image path.to.holder" shows the player's picture in that clip.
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

// "@VolumeMuteToggleButton " turns the clip into a button that switches all sounds off and on. The button looks pressed
// while they are off.
class VolumeMuteToggleButtonCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};
