#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@stage_shake" moves the whole screen in the same way as the clip's hidden child "shakeGuide".
class StageShakeCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};
