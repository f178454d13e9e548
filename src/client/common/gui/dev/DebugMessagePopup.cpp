#include "common/gui/dev/DebugMessagePopup.h"

#include "OrvantaCommons.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/display/TextField.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"

static constinit Log logger(DebugMessagePopup::record);

Ref<DebugMessagePopup> DebugMessagePopup::showSmallPopup(Text text, double closeInMs, bool throwError)
{
    return show(text, closeInMs, throwError, false);
}

Ref<DebugMessagePopup> DebugMessagePopup::showBigPopup(Text text, double closeInMs, bool throwError)
{
    return show(text, closeInMs, throwError, true);
}

Ref<DebugMessagePopup> DebugMessagePopup::show(const Text& text, double closeInMs, bool throwError, bool isBig)
{
    logger.error("DebugMessagePopup:: " + text);
    Ref<DebugMessagePopup> popup;
    try {
        if (ApplicationPm::isDevModeOrTestPlayer())
            popup = tell(text, closeInMs, isBig);
    } catch (const std::exception& error) {
        logger.error(Error::from(error).stackText());
    }
    if (throwError)
        throw Error(text);
    return popup;
}

Ref<DebugMessagePopup> DebugMessagePopup::tell(const Text& text, double closeInMs, bool isBig)
{
    if (!StageHelper::stage() || !OrvantaCommons::preFetched_raraPakAvailabilityHelper || _isBroken) {
        tellByBanner(text, closeInMs);
        return nullptr;
    }
    if (!_queue)
        _queue = make<TaskExecutionQueue>("DebugMessagePopup", 1);
    auto popup = make<DebugMessagePopup>(text, closeInMs, isBig);
    _queue->enqueueTask(popup);
    return popup;
}

void DebugMessagePopup::tellByBanner(const Text& text, double closeInMs)
{
    NativeStageMessage::showNotificationImpl(text, 0x660000, closeInMs > 0 ? toInt32(closeInMs) : -1);
}

DebugMessagePopup::DebugMessagePopup(Text text, double closeInMs, bool isBig)
    : _text(text.orEmpty())
    , _closeInMs(closeInMs)
    , _isBig(isBig)
{
    modal = false;
}

void DebugMessagePopup::showImpl()
{
    if (_isBroken) {
        tellByBanner(_text, _closeInMs);
        dispatchComplete();
        return;
    }
    initOnRaraPakInGpu("gpu/core/application/debug-popups.starpak", {this, &DebugMessagePopup::init}, true, -1,
        OrvantaCommons::preFetched_raraPakAvailabilityHelper);
}

void DebugMessagePopup::errorLoadingPopup(Text message)
{
    _isBroken = true;
    BaseMessagePopup::errorLoadingPopup(message);
}

void DebugMessagePopup::init()
{
    _isBroken = true;
    popup = GuiUtils::createClip(_isBig
            ? "com.orvanta.DebugMessagePopupBigMC_" + StageHelper::deviceOrientation()->name().toLower()
            : "com.orvanta.DebugMessagePopupSmallMC");
    addPopupClosingListener(ContainerUtils::fishSingleComponent(popup, "closeButton"));
    auto field = as<TextField>(ContainerUtils::fishSingleComponent(popup, "textLabel"));
    field->setWordWrap(true);
    field->setAutoScale(true);
    field->setText(_text);
}

void DebugMessagePopup::beforeShowPopup() { _isBroken = false; }

void DebugMessagePopup::popupShown()
{
    auto close = [this] {
        if (popupVisible())
            closePopup();
    };
    if (_closeInMs > 0)
        TimeoutHelper::invokeLater({this, close}, _closeInMs);
}
