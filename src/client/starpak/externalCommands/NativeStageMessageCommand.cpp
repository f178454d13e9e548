/*
 * Shows the text that follows the command in a frame label as a notification, and can log which
 * clip and frame it came from.
 */
#include "starpak/externalCommands/NativeStageMessageCommand.h"

#include "common/utils/ColorKeys.h"
#include "platform/log/Log.h"
#include "starpak/utils/NativeStageMessage.h"

static constinit Log logger(NativeStageMessageCommand::record);

Ref<NativeStageMessageCommand> NativeStageMessageCommand::fromFrameLabel(Text label)
{
    return make<NativeStageMessageCommand>(LabelPieces::after(label, " "));
}

void NativeStageMessageCommand::invokeImpl(Ref<RaraClip> clip)
{
    // The check avoids building the clip's full name when debug output is off.
    if (logger.isDebugEnabled())
        logger.debug("Showing text {0} from RaraClip: {1}   frame #{2}", _text, clip->getFullyQualifiedName(),
            clip->currentFrame());
    NativeStageMessage::showNotification(_text, ColorKeys::purple, 1000);
}
