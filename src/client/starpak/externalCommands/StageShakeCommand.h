#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@stage_shake": the whole screen moves as the clip's hidden part "shakeGuide" does.
class StageShakeCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};
