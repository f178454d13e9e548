#include "common/gui/dev/DebugMessagePopup.h"

#include "platform/log/Log.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"

static constinit Log logger(DebugMessagePopup::record);

Ref<DebugMessagePopup> DebugMessagePopup::showSmallPopup(Text text, double closeInMs, bool throwError)
{
    logger.error("DebugMessagePopup:: " + text);
    // As long as there is no popup, by a banner.
    try {
        if (ApplicationPm::isDevModeOrTestPlayer())
            NativeStageMessage::showNotificationImpl(text, 0x660000, closeInMs > 0 ? toInt32(closeInMs) : -1);
    } catch (const std::exception& error) {
        logger.error(Error::from(error).message());
    }
    if (throwError)
        throw Error(text);
    return nullptr;
}

Ref<DebugMessagePopup> DebugMessagePopup::showBigPopup(Text text, double closeInMs, bool throwError)
{
    return showSmallPopup(text, closeInMs, throwError);
}
