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
    if (logger.isDebugEnabled())
        logger.debug("Showing text " + _text + " from RaraClip: " + clip->getFullyQualifiedName() + "   frame #"
            + clip->currentFrame());
    NativeStageMessage::showNotification(_text, ColorKeys::purple, 1000);
}
