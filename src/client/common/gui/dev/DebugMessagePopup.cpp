/*
 * Logs a problem and, for developers and test players, shows it in a queued popup or, if that
 * can't work, in a native banner. show() logs and may throw; tell() chooses between popup and
 * banner. When the queue reaches a popup, showImpl() loads its graphics and init() fills it. All
 * popups share `_isBroken`: init() sets it and beforeShowPopup() clears it, so a setup that fails
 * in between leaves it set.
 */
#include "common/gui/dev/DebugMessagePopup.h"

#include "OrvantaCommons.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/application/Application.h"
#include "platform/display/TextField.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "services/ClientActivity.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/demo/TesterActions.h"

static constinit Log logger(DebugMessagePopup::record);

// Number of characters per text field.
constexpr int kPiece = 2000;

Ref<DebugMessagePopup> DebugMessagePopup::showSmallPopup(Text text, double closeInMs, bool throwError)
{
    return show(text, closeInMs, throwError, POPUP_TYPE_SMALL);
}

Ref<DebugMessagePopup> DebugMessagePopup::showBigPopup(Text text, double closeInMs, bool throwError)
{
    return show(text, closeInMs, throwError, POPUP_TYPE_BIG);
}

void DebugMessagePopup::logAndShow(Log& log, Text message, std::optional<Error> error)
{
    if (error)
        message += "\n" + error->message() + "\n\n" + error->stackText();
    log.error("{0}", message);
    // The popup's text is also written to this class's own log, by show().
    if (ApplicationPm::isDevModeOrTestPlayer())
        showBigPopup(message);
}

void DebugMessagePopup::logAndShowAndThrow(Log& log, Text message, const Error& error)
{
    logAndShow(log, message, error);
    // Throws a copy of the type Error, even if `error` refers to a derived class.
    throw error;
}

Ref<DebugMessagePopup> DebugMessagePopup::show(const Text& text, double closeInMs, bool throwError, int type)
{
    logger.error("DebugMessagePopup:: {0}", text);
    Ref<DebugMessagePopup> popup;
    // A failure to show the popup is only logged, so that it doesn't take the place of the problem
    // that is being reported.
    try {
        if (ApplicationPm::isDevModeOrTestPlayer())
            popup = tell(text, closeInMs, type);
    } catch (const std::exception& error) {
        logger.error("{0}", Error::from(error).stackText());
    }
    // Stands after the try block, whose handler would otherwise catch this error. The popup is
    // already in the queue by then.
    if (throwError)
        throw Error(text);
    return popup;
}

Ref<DebugMessagePopup> DebugMessagePopup::tell(const Text& text, double closeInMs, int type)
{
    // During a restart, the stage has no signals.
    if (!StageHelper::resize() || !OrvantaCommons::preFetched_raraPakAvailabilityHelper || _isBroken) {
        tellByBanner(text, closeInMs);
        return nullptr;
    }
    if (!_queue)
        _queue = make<TaskExecutionQueue>("DebugMessagePopup", 1);
    auto popup = make<DebugMessagePopup>(text, closeInMs, type);
    _queue->enqueueTask(popup);
    return popup;
}

void DebugMessagePopup::tellByBanner(const Text& text, double closeInMs)
{
    // 0 means "stay open" in this class and is passed on as -1.
    NativeStageMessage::showNotificationImpl(text, 0x660000, closeInMs > 0 ? toInt32(closeInMs) : -1);
}

// A null text becomes an empty one. Removing "\r" turns "\r\n" into "\n", the only line end that
// fillPane() looks for.
DebugMessagePopup::DebugMessagePopup(Text text, double closeInMs, int type)
    : _text(Text(text.orEmpty()).replace("\r", "")), _closeInMs(closeInMs), _type(type)
{
    modal = false;
}

void DebugMessagePopup::showImpl()
{
    // Checked again, because setting up another popup may have failed while this one waited in the
    // queue. dispatchComplete() ends this task, as no popup will be closed to do so.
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
    // Set before the base class is called: if that reports the failure through this class, a
    // banner is shown and not another popup.
    _isBroken = true;
    BaseMessagePopup::errorLoadingPopup(message);
}

void DebugMessagePopup::init()
{
    // If anything below fails, the flag stays set and the report of that failure becomes a banner.
    _isBroken = true;
    popup = GuiUtils::createClip(_type == POPUP_TYPE_BIG
            ? "com.orvanta.DebugMessagePopupBigMC_" + StageHelper::deviceOrientation()->name().toLower()
            : "com.orvanta.DebugMessagePopupSmallMC");
    addPopupClosingListener(popup->fish("closeButton"));
    connectButtons();
    logger.info("Displaying Text: {0}", _text);
    auto field = _textLabel = as<TextField>(popup->fish("textLabel"));
    field->setWordWrap(true);
    if (auto pane = popup->fishRaraClip("textPane")) {
        fillPane(pane, field);
        return;
    }
    // Without a pane to scroll in, the text is scaled to the field.
    field->setAutoScale(true);
    field->setText(_text);
}

void DebugMessagePopup::connectButtons()
{
    auto copy = [this] {
        Application::the().setClipboard(_text);
        if (auto sender = ClientActivityPm::instance)
            sender->logClientActivity(make<ClientActivity>("Dev_Client_Error")->log(_text));
    };
    const std::pair<const char*, Function<void()>> buttons[] = {{"copyButton", {this, copy}},
        {"copyLogButton",
            [] { Application::the().setClipboard(OrvantaLoggingUtils::logContentHolder->getLogContent()); }},
        {"deleteRoomStatesButton", &TesterActions::deleteAllRoomStates}};
    // Each button is optional, and a child that is missing is skipped. A RaraClip becomes a
    // SmartButton; any other object gets a plain click listener. The listener copies `action`,
    // because the array is gone when this method returns.
    for (auto& [name, action] : buttons)
        if (auto part = popup->fish(name); as<RaraClip>(part))
            SmartButton::fromClip(as<RaraClip>(part))->clicked()->add(action);
        else if (part)
            part->addEventListener("click", {this, [action] { action(); }});
}

// Splits the text into several fields, because some texts are taller than any texture.
void DebugMessagePopup::fillPane(Ref<RaraClip> pane, Ref<TextField> model)
{
    double y = 0;
    // An empty text adds no fields and leaves the model as it is.
    for (int at = 0; at < _text.length();) {
        // The first piece goes into the popup's own field. The others get new fields with the same
        // width and font.
        auto field = at == 0
            ? model
            : make<TextField>(model->width(), 0, "", TextFormat{model->fontName(), model->fontSize(), model->color()});
        Text piece = _text.substring(at, at + kPiece);
        at += kPiece;
        // Ends a piece at its last line break, unless it is the last piece. In a text of 3000
        // characters with that break at 1899, `at` goes from 2000 back to 1900; the first field
        // shows characters 0 to 1898, and the break itself is dropped. Without a break, the piece
        // is cut after 2000 characters, even within a line.
        if (int lineEnd = piece.lastIndexOf("\n"); at < _text.length() && lineEnd >= 0) {
            at -= piece.length() - lineEnd - 1;
            piece = piece.substring(0, lineEnd);
        }
        field->setText(piece);
        // The height follows the text, so that the next field starts right below it.
        field->setHeight(field->textBounds().bottom());
        field->setY(y);
        y += field->height();
        model->parent()->addChild(field);
    }
    _scrolling = ScrollPane::installOnRaraClip(pane, ScrollAxis::Y);
}

void DebugMessagePopup::popupHidden()
{
    // Only a popup with a "textPane" has something to clean up here.
    if (!_scrolling)
        return;
    DestroyUtils::destroy(_scrolling->scrollBar);
    DestroyUtils::destroy(_scrolling->scrollPane);
}

// The setup has succeeded when this is reached, so further problems can be shown as popups again.
void DebugMessagePopup::beforeShowPopup() { _isBroken = false; }

void DebugMessagePopup::popupShown()
{
    // The player may have closed the popup before the time is up. The time starts when the popup
    // is shown, so waiting in the queue doesn't count.
    auto close = [this] {
        if (popupVisible())
            closePopup();
    };
    if (_closeInMs > 0)
        TimeoutHelper::invokeLater({this, close}, _closeInMs);
}
