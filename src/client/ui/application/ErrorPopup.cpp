#include "ui/application/ErrorPopup.h"

#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "starpak/utils/NativeStageMessage.h"

static constinit Log logger(ErrorPopup::record);

constexpr int kTimeToRead = 5000;

// As long as there are no popups, the log tells of it.
void ErrorPopup::showOnGeneralError(Text message, Function<void()>) { logger.error(message); }

// And a notice, which closes itself.
void ErrorPopup::showOnAppLoginError(Text errorText, bool, Function<void()> onClose)
{
    logger.error("The login failed, and is tried again: " + errorText);
    NativeStageMessage::showNotificationImpl("The game can't be reached. Trying again ...", 0x660000, kTimeToRead);
    TimeoutHelper::invokeLater(onClose, kTimeToRead);
}
