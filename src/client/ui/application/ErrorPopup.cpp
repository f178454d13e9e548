/*
 * Shows one error popup at a time and drops further requests. The static functions pass a new
 * popup to showUnlessOpen(), which logs the error and, if no other is open, stores the popup in
 * _current and shows it. showImpl() loads the art, init() fills it in, and popupHidden() frees
 * _current and then calls the callback. If the popup completes while _current still points to it,
 * onCompleted() shows a native message instead and has popupHidden() called later, so that the
 * caller's callback still runs.
 */
#include "ui/application/ErrorPopup.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameProperties.h"
#include "OrvantaCommons.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/RedshiftEventPm.h"
#include "services/mail/MailService.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"

static constinit Log logger(ErrorPopup::record);

constexpr int kTimeToReadMs = 5000;

void ErrorPopup::showOnAppLoginError(Text message, bool contactSupportVisible, Function<void()> closeCallback)
{
    auto popup = make<ErrorPopup>("#AppLoginError", "#TryAgainButton", message, closeCallback);
    popup->setContactSupportVisible(contactSupportVisible);
    showUnlessOpen(popup);
}

void ErrorPopup::showOnRoomLoginError(Text message, Function<void()> closeCallback)
{
    showUnlessOpen(make<ErrorPopup>("#RoomLoginError", "#CloseButton", message, closeCallback));
}

void ErrorPopup::showOnSpinError(Text message, Function<void()> closeCallback)
{
    showUnlessOpen(make<ErrorPopup>("#SpinError", "#CloseButton", message, closeCallback));
}

void ErrorPopup::showOnGeneralError(Text message, Function<void()> closeCallback)
{
    showUnlessOpen(make<ErrorPopup>("#GeneralError", "#CloseButton", message, closeCallback));
}

void ErrorPopup::whenFree(Function<void()> show)
{
    constexpr int kPauseMs = 500;
    if (!_current)
        return show();
    // Calls whenFree() again instead of show, because another error popup may have opened during
    // the pause.
    Function<void()> again{_current, [show] { whenFree(show); }};
    again.endWith(show.callbackOwner());
    TimeoutHelper::invokeLater(again, kPauseMs);
}

void ErrorPopup::showUnlessOpen(Ref<ErrorPopup> popup)
{
    // Comes before the check, so that errors whose popup is dropped are at least in the log.
    logger.error("{0} {1}", popup->_errorTextFrame, popup->_message);
    if (_current)
        return;
    // Set before show(), so that an error that occurs while the art is loading doesn't open a
    // second popup.
    _current = popup;
    // _current is static. If a restart left a popup in it, every later error popup would be
    // dropped.
    ApplicationRestartHelper::onNextRestart([] { _current = nullptr; });
    popup->getCompleteSignal()->addOnce(popup, &ErrorPopup::onCompleted);
    try {
        popup->show();
    } catch (const std::exception& error) {
        reportUncaught(error);
        // Without this call, _current would stay set after an exception, and the callback would
        // never run.
        popup->onCompleted();
    }
}

ErrorPopup::ErrorPopup(Text errorTextFrame, Text closeButtonFrame, Text message, Function<void()> closeCallback)
    : _errorTextFrame(errorTextFrame), _closeButtonFrame(closeButtonFrame), _message(message),
      _callbackOnCloseClicked(closeCallback)
{
    setClosePopupOnBackButton(true);
}

void ErrorPopup::showImpl()
{
    Text pakName =
        "gpu/brand/" + GameProperties::getBrand()->lowerCasedProgramName() + "/application/error-popup.starpak";
    initOnRaraPakInGpu(
        pakName, {this, &ErrorPopup::init}, true, -1, OrvantaCommons::preFetched_raraPakAvailabilityHelper);
}

void ErrorPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.application.ErrorPopup");
    // Clips and labels that the art lacks are skipped, so the popup can still be shown and closed
    // without them.
    auto stopAt = [this](Text name, const Text& label) {
        if (auto clip = popup->fishRaraClip(name))
            clip->gotoAndStopIfExists(label);
    };
    stopAt("errorTexts", _errorTextFrame);
    // Must come after the first choice to replace it. With the message "Write File to Disk Error:
    // x", a general error first stops at "#GeneralError" and then at "#StorageError". If the art
    // lacks that label, the first text stays.
    if (!_message.isNull() && _message.contains(STORAGE_FAILURE))
        stopAt("errorTexts", "#StorageError");
    stopAt("closeButtons", _closeButtonFrame);

    auto wire = [this](Text name, bool visible, void (ErrorPopup::*onClicked)()) {
        if (auto button = popup->fishSmartButton(name)) {
            button->setVisible(visible);
            button->clicked()->add(this, onClicked);
        }
    };
    wire("closeButton", true, &ErrorPopup::onCloseClicked);
    wire("viewErrorButton", ApplicationPm::instance && ApplicationPm::instance->devModeOrTestPlayer(),
        &ErrorPopup::onViewErrorClicked);
    wire("contactSupportButton", _contactSupportVisible, &ErrorPopup::onContactSupportClicked);
}

// Doesn't call the callback itself. popupHidden() does, so closing with the back button has the
// same effect.
void ErrorPopup::onCloseClicked() { closePopup(); }

void ErrorPopup::onViewErrorClicked()
{
    Text message = _message.orEmpty();
    DebugMessagePopup::showBigPopup(message);
    ClientActivityPm::staticLogClientActivity(make<ClientActivity>("Dev_Client_Error")->log(message));
}

void ErrorPopup::onContactSupportClicked() { MailService::instance->sendSupportMail(); }

void ErrorPopup::popupShown()
{
    // Logs the label that the caller chose, even if init() switched to "#StorageError". Only the
    // message tells such cases apart.
    if (RedshiftEventPm::instance)
        RedshiftEventPm::instance->logEvent(
            make<RedshiftEvent>("error_popup_shown")->logString(_errorTextFrame)->logLongString(_message));
}

void ErrorPopup::popupHidden()
{
    // Must come first, because the callback may try again and fail again.
    if (_current == this)
        _current = nullptr;
    // The callback is taken out before the call, so it runs at most once even if popupHidden() is
    // called again.
    if (auto callback = std::exchange(_callbackOnCloseClicked, nullptr))
        callback();
}

void ErrorPopup::onCompleted()
{
    // After a normal close, popupHidden() has already cleared _current, and nothing is left to do.
    if (_current != this)
        return;
    // The popup was never visible, because its art couldn't be loaded. The game must go on all the same.
    bool triesAgain = _closeButtonFrame == "#TryAgainButton";
    NativeStageMessage::showNotificationImpl(
        triesAgain ? "The game can't be reached. Trying again ..." : "Something went wrong. Please try again.",
        0x660000, kTimeToReadMs);
    // Until then _current stays set, so further errors open no popup. If the callback tries again,
    // this also puts 5 seconds between attempts, as long as the message is displayed.
    TimeoutHelper::invokeLater({this, &ErrorPopup::popupHidden}, triesAgain ? kTimeToReadMs : 0);
}
