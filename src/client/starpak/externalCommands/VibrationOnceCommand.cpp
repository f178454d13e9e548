/*
 * Parses the duration from the text after "=" once, and passes it to the vibration service each
 * time the command is invoked.
 */
#include "starpak/externalCommands/VibrationOnceCommand.h"

#include "common/utils/NumberUtils.h"
#include "starpak/vibration/VibrationService.h"

Ref<VibrationOnceCommand> VibrationOnceCommand::fromFrameLabel(Text label)
{
    return make<VibrationOnceCommand>(NumberUtils::parseInt(LabelPieces::after(label, "="), 0));
}

void VibrationOnceCommand::invokeImpl(Ref<RaraClip>) { VibrationService::instance()->vibrateOnce(_durationMillis); }
