#include "ui/application/ErrorPopup.h"

#include "platform/log/Log.h"

static constinit Log logger(ErrorPopup::record);

// As long as there are no popups, the log tells of it.
void ErrorPopup::showOnGeneralError(Text message, Function<void()>) { logger.error(message); }
