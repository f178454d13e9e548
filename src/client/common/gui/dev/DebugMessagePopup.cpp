#include "common/gui/dev/DebugMessagePopup.h"

#include "platform/log/Log.h"

static constinit Log logger(DebugMessagePopup::record);

// As long as there are no popups, the log alone tells of it.
static Ref<DebugMessagePopup> tell(const Text& text, bool throwError)
{
    logger.error("DebugMessagePopup:: " + text);
    if (throwError)
        throw Error(text);
    return nullptr;
}

Ref<DebugMessagePopup> DebugMessagePopup::showSmallPopup(Text text, double, bool throwError)
{
    return tell(text, throwError);
}
Ref<DebugMessagePopup> DebugMessagePopup::showBigPopup(Text text, double, bool throwError)
{
    return tell(text, throwError);
}
