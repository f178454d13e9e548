#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@PauseGameSounds" and "@ResumeGameSounds" pause and resume the sounds of the game. Paused sounds also resume when
// the clip leaves the stage, unless its property "resumeOnRemovedFromStage" is false.
class ChangeGameSoundsCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static constexpr int PAUSE = 0, RESUME = 1;

    explicit ChangeGameSoundsCommand(int mode) : _mode(mode) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    int _mode;
};
