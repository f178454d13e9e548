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

// "@vibrate=200": the device, for so many milliseconds.
class VibrationOnceCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<VibrationOnceCommand> fromFrameLabel(Text label);
    explicit VibrationOnceCommand(int durationMillis) : _durationMillis(durationMillis) {}

    PROPERTY int durationMillis() const { return _durationMillis; }

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    int _durationMillis;
};
