/*
 * Decides whether to ask for an e-mail address, checks what the player types, sends it and pays
 * out the bonus. After init() and popupShown(), onTextEntered() leads to sendDataToServer(). A
 * failure brings the field back; a response leads to the thanks, the play button and the coins.
 * _bonusCoins holds what hasn't been credited yet, and payOut() empties it, so several paths may
 * call it. Many methods first ask notifyAspect(), whose handler can take their place.
 */
#include "ui/lobby/popups/EmailCapturePopup.h"

#include "Brand.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/NumberUtils.h"
#include "common/utils/TimeSpan.h"
#include "gameBase/popups/WaitingPopup.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/ClientActivity.h"
#include "services/user/UserMessages.h"
#include "starpak/ui/InputTextField.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/lazy/LazyFeature.h"

static constinit Log logger(EmailCapturePopup::record);

// keyUpEventHandler() treats this key code like Enter.
constexpr int kSoftKeyboardSearch = 16777247;

// ---- Whether to show the popup ----

bool EmailCapturePopup::wantsToStart(Ref<ExecutionContext>)
{
    if (auto replaced = notifyAspect<"EmailCapturePopup.wantsToStart", bool>(this))
        return *replaced;
    // The host variable counts only in dev mode or for test players. It skips all the conditions
    // below.
    if (HostVarsManager::getBoolean("displayEmailCapture") && ApplicationPm::isDevModeOrTestPlayer())
        return true;
    // Each condition is evaluated and logged before they are combined. A plain chain of && would
    // stop at the first false one, and the log wouldn't show the others.
    auto logged = [](const char* condition, bool holds) {
        logger.info("{0}: {1}", condition, holds);
        return holds;
    };
    bool isMissing = logged("isMissingEmail", isMissingEmail());
    bool isTime = logged("isTimeToShowPopup", isTimeToShowPopup());
    bool isOn = logged("isEnabled", isEnabled());
    bool isMobile = logged("isMobile", Platform::current->isMobileOrWindows());
    logger.info("Is missing mmail: {0}; Is time to show popup: {1}; Is enabled: {2}; Is mobile: {3}", isMissing, isTime,
        isOn, isMobile);
    return isMissing && isTime && isOn && isMobile;
}

bool EmailCapturePopup::isMissingEmail()
{
    if (auto replaced = notifyAspect<"EmailCapturePopup.isMissingEmail", bool>(this))
        return *replaced;
    return !UserPm::instance->user->email;
}

bool EmailCapturePopup::isTimeToShowPopup()
{
    if (auto replaced = notifyAspect<"EmailCapturePopup.isTimeToShowPopup", bool>(this))
        return *replaced;
    double last = HostCookieManager::getAppCookie()->read(cookieName(), 0).toNumber();
    Text days = ApplicationPm::instance->getSystemParameter("popups.email.capture.days.between.shows", "0");
    // A cookie that was never written reads as 0, which counts as a date long ago, so the popup is
    // due. The comparison is strict: with a parameter of 3, exactly 3 days are not enough.
    return TimeSpan::fromDates(last, Clock::the().now())->totalDays() > NumberUtils::parseInt(days, 0);
}

bool EmailCapturePopup::isEnabled()
{
    if (auto replaced = notifyAspect<"EmailCapturePopup.isEnabled", bool>(this))
        return *replaced;
    // Only the exact text "true" turns the popup on; a missing parameter leaves it off.
    return ApplicationPm::instance->getSystemParameter("popups.email.capture.enabled") == "true";
}

Text EmailCapturePopup::cookieName()
{
    if (auto replaced = notifyAspect<"EmailCapturePopup.cookieName", Text>(this))
        return *replaced;
    // The brand is part of the name, so showing the popup in one brand doesn't delay it in
    // another.
    return "EmailCapturePopup.lastDisplayTime_" + Brand::current->name();
}

// ---- The address ----

static bool consistsOf(const Text& text, size_t least, size_t most, bool (*fits)(unsigned char))
{
    // Both limits are inclusive and count bytes. The predicates take unsigned char because
    // std::isdigit() and its relatives must not get negative values, which bytes above 127 could
    // be as plain char.
    return text.view().size() >= least && text.view().size() <= most && std::ranges::all_of(text.view(), fits);
}

static bool isLocalPart(const Text& text)
{
    // A quoted name may contain anything between the quotes, but not nothing: two quotes alone
    // have length 2 and go on to the check below, which refuses quotes.
    if (text.length() > 2 && text.startsWith("\"") && text.endsWith("\""))
        return true;
    // Each word between dots needs at least one character, so "a..b" and ".a" fail. The test c > '
    // ' also keeps 0 away from strchr(), which would find it as the end of the list.
    return std::ranges::all_of(text.split("."), [](const Text& word) {
        return consistsOf(
            word, 1, SIZE_MAX, [](unsigned char c) { return c > ' ' && !std::strchr("<>()[]\\,;:@\"", c); });
    });
}

static bool isDomain(const Text& text)
{
    // A numeric address in brackets needs exactly four groups of one to three digits.
    if (text.startsWith("[") && text.endsWith("]")) {
        auto numbers = text.substring(1, text.length() - 1).split(".");
        return numbers.size() == 4 && std::ranges::all_of(numbers, [](const Text& number) {
            return consistsOf(number, 1, 3, [](unsigned char c) { return bool(std::isdigit(c)); });
        });
    }
    // A name needs at least two labels, and the last one at least two ASCII letters. So "play"
    // fails for having one label, and "play.c1" for the digit at its end.
    auto labels = text.split(".");
    return labels.size() > 1 && consistsOf(labels.back(), 2, SIZE_MAX, [](unsigned char c) {
        return c < 128 && std::isalpha(c);
    }) && std::ranges::all_of(labels, [](const Text& label) {
        return consistsOf(label, 1, SIZE_MAX, [](unsigned char c) { return c == '-' || (c < 128 && std::isalnum(c)); });
    });
}

bool EmailCapturePopup::isEmailAddress(Text text)
{
    // The last "@" separates the parts, because a quoted name may contain others. Requiring at > 0
    // refuses both a text without "@", where the index is -1, and one with nothing before it.
    int at = text.lastIndexOf("@");
    return at > 0 && isLocalPart(text.substring(0, at)) && isDomain(text.substring(at + 1));
}

void EmailCapturePopup::showImpl()
{
    if (!notifyAspect<"EmailCapturePopup.showImpl">(this))
        initOnFeatureLoaded(LazyFeature::EmailCapturePopup, {this, &EmailCapturePopup::init});
}

void EmailCapturePopup::init()
{
    if (notifyAspect<"EmailCapturePopup.init">(this))
        return;
    // Written when the popup is built, not when an address is sent, so a player who just closes it
    // also starts a new waiting time.
    HostCookieManager::getAppCookie()->write(cookieName(), Clock::the().now());
    popup = GuiUtils::createClip("com.orvanta.EmailCapturePopup");
    _closeButton = popup->fishSmartButton("closeButton", {this, &EmailCapturePopup::onCloseClicked});
    _submitButton = popup->fishSmartButton("submitButton");
    _submitButton->clicked()->add(this, &EmailCapturePopup::onSubmitButtonClicked);
    _input = as<InputTextField>(popup->fish("emailInputText"));
    _input->backgroundCanvas()->setVisible(false);
    _thanksMessage = popup->fish("thanksMessage");
    _thanksMessage->setVisible(false);
    _tryAgainNotification = popup->fish("tryAgainNotification");
    _tryAgainNotification->setVisible(false);
    _playButton = popup->fishSmartButton("playButton");
    _coinsAward = popup->fishRaraClip("coinsAwardAmountMC");
}

void EmailCapturePopup::popupShown()
{
    if (notifyAspect<"EmailCapturePopup.popupShown">(this))
        return;
    _input->install();
    _input->setText("");
    setInputShown(true);
}

// Shows or hides the native field and its key listener together. The listener is removed first, so
// that showing the field twice still leaves only one. The whole text is selected, so after a
// failed request the player can type over the old address.
void EmailCapturePopup::setInputShown(bool isShown)
{
    auto field = _input->nativeTextField();
    if (!field)
        return;
    field->setVisible(isShown);
    field->removeEventListener("keyUp", {this, &EmailCapturePopup::keyUpEventHandler});
    if (!isShown)
        return;
    field->addEventListener("keyUp", {this, &EmailCapturePopup::keyUpEventHandler});
    _input->requestFocus();
    field->setSelection(0, field->text().length());
}

void EmailCapturePopup::keyUpEventHandler(Ref<KeyEvent> event)
{
    if (notifyAspect<"EmailCapturePopup.keyUpEventHandler">(this, event))
        return;
    // Must come before onTextEntered(), which may show the notice again for the text just entered.
    _tryAgainNotification->setVisible(false);
    if (event->keyCode == KeyEvent::Enter || event->keyCode == kSoftKeyboardSearch)
        onTextEntered();
}

void EmailCapturePopup::onSubmitButtonClicked()
{
    if (!notifyAspect<"EmailCapturePopup.onSubmitButtonClicked">(this))
        onTextEntered();
}

void EmailCapturePopup::onTextEntered()
{
    // _waitingPopup is set while a request is under way; without this check a second Enter or
    // click would send the address twice.
    if (notifyAspect<"EmailCapturePopup.onTextEntered">(this) || isClosing() || _waitingPopup)
        return;
    Text email = _input->text().trim();
    if (validateText(email))
        sendDataToServer(email);
    else
        tryAgain();
}

bool EmailCapturePopup::validateText(Text email)
{
    if (auto replaced = notifyAspect<"EmailCapturePopup.validateText", bool>(this, email))
        return *replaced;
    return isEmailAddress(email);
}

void EmailCapturePopup::tryAgain()
{
    if (!notifyAspect<"EmailCapturePopup.tryAgain">(this))
        _tryAgainNotification->setVisible(true);
}

// ---- The server ----

void EmailCapturePopup::sendDataToServer(Text email)
{
    using Self = EmailCapturePopup;
    if (notifyAspect<"EmailCapturePopup.sendDataToServer">(this, email))
        return;
    setInputShown(false);
    _tryAgainNotification->setVisible(false);
    setWaiting(true);
    // Kept in a field because payOut() later hands the same request to the ledger together with
    // the coins.
    _request = make<UpdateEmailRequest>(email);
    auto call = make<OrvixRPC>("userFacade", "updateEmail", _request, AnyFunction(this, &Self::onUpdateEmailResponse));
    call->onFailure({this, &Self::onUpdateEmailFailed})->call();
}

// Can be called with false when nothing is waiting: the exchange then returns null and only the
// popup's visibility is set. A waiting popup that is replaced or no longer needed is taken out of
// the field before it is closed.
void EmailCapturePopup::setWaiting(bool isWaiting)
{
    if (popup)
        popup->setVisible(!isWaiting);
    if (auto waiting = std::exchange(_waitingPopup, isWaiting ? make<WaitingPopup>() : nullptr))
        waiting->close();
    if (isWaiting)
        _waitingPopup->show();
}

void EmailCapturePopup::onUpdateEmailFailed()
{
    setWaiting(false);
    // The answer can arrive while the popup is closing, or after popupHidden() has cleared _input.
    // Then there is no field left to show again.
    if (isClosing() || !_input)
        return;
    setInputShown(true);
    tryAgain();
}

void EmailCapturePopup::onUpdateEmailResponse(Ref<GenericData> response)
{
    if (notifyAspect<"EmailCapturePopup.onUpdateEmailResponse">(this, response))
        return;
    double coins = response && response->data ? response->data->valueOf("updateEmailBonusCoins").toNumber() : 0;
    // Turns a value that isn't a finite number into 0, so that neither the label nor the ledger
    // gets NaN or infinity.
    _bonusCoins = std::isfinite(coins) ? coins : 0;
    ClientActivityPm::staticLogClientActivity(make<ClientActivity>("Email_Updated"));
    setWaiting(false);
    // Without a popup to show the thanks, the coins are credited and shown at once instead of
    // being lost.
    if (isClosing() || !_input)
        payOut(true);
    else
        showNextMessage();
}

// ---- The thanks ----

void EmailCapturePopup::showNextMessage()
{
    if (notifyAspect<"EmailCapturePopup.showNextMessage">(this))
        return;
    // The field has been hidden and without its listener since sendDataToServer(). With the button
    // gone too, the address can't be sent a second time from here.
    _submitButton->raraClip()->removeFromParent();
    _thanksMessage->setVisible(true);
    auto tasks = make<TaskSequence>();
    tasks->appendClipPlay(popup, "#ShowThanks");
    tasks->appendMethod({this, &EmailCapturePopup::onShowThanksComplete});
    // Stored so that popupHidden() can destroy a sequence that is still running.
    _animation = tasks;
    tasks->execute();
}

void EmailCapturePopup::onShowThanksComplete()
{
    if (notifyAspect<"EmailCapturePopup.onShowThanksComplete">(this))
        return;
    ContainerUtils::updateSmartTextField(_coinsAward, "bonusAmountLabel", NumberFormatUtils::formatNumber(_bonusCoins));
    // The play button works only after the thanks have played, and only once, so that two clicks
    // can't start two closing sequences.
    _playButton->clicked()->addOnce(this, &EmailCapturePopup::onPlayButtonClicked);
}

void EmailCapturePopup::onPlayButtonClicked()
{
    if (notifyAspect<"EmailCapturePopup.onPlayButtonClicked">(this))
        return;
    auto tasks = make<TaskSequence>();
    // The coins are shown, then credited, and then the popup waits for the number of frames that
    // the clip asks for, or 0 if it has no such property. Without a bonus the sequence only closes
    // the popup.
    if (_bonusCoins > 0) {
        tasks->appendClipPlay(_coinsAward, "#ShowBonusAmount");
        tasks->appendMethod({this, &EmailCapturePopup::sendCoinsToUserBalance});
        tasks->appendFrameDelay(_coinsAward->getClientProperty("delayBeforeClosingPopup", 0).toInt());
    }
    tasks->appendMethod({this, &EmailCapturePopup::onComplete});
    _animation = tasks;
    tasks->execute();
}

void EmailCapturePopup::sendCoinsToUserBalance()
{
    if (notifyAspect<"EmailCapturePopup.sendCoinsToUserBalance">(this))
        return;
    payOut(false);
    CoinsLauncherHelper::moveCoinsToTopBar(popup->fish("coinsToUserBalanceAnimationSource"));
}

void EmailCapturePopup::payOut(bool isShown)
{
    // The amount is set to 0 before it is credited. If sendCoinsToUserBalance() has paid 500, the
    // call in popupHidden() finds 0 and does nothing, so the coins aren't credited twice.
    if (double coins = std::exchange(_bonusCoins, 0); coins > 0)
        CoinLedger::credit(coins, _request, isShown ? CoinLedger::Show::AtOnce : CoinLedger::Show::Later);
}

// ---- The end ----

void EmailCapturePopup::onComplete()
{
    if (!notifyAspect<"EmailCapturePopup.onComplete">(this))
        closePopup();
}

void EmailCapturePopup::doRequiredActionAndClosePopup()
{
    // _input is null before init() and after popupHidden(), and setInputShown() doesn't check for
    // that.
    if (_input)
        setInputShown(false);
    BaseMessagePopup::doRequiredActionAndClosePopup();
}

void EmailCapturePopup::onCloseClicked()
{
    if (notifyAspect<"EmailCapturePopup.onCloseClicked">(this))
        return;
    setWaiting(false);
    setInputShown(false);
    // Cleared because this method dispatches the completion itself, right after it asks the popup
    // to close.
    _dispatchCompleteOnClose = false;
    closePopup();
    dispatchComplete();
}

void EmailCapturePopup::popupHidden()
{
    // A null _input means that init() never ran or that the cleanup is already done.
    if (notifyAspect<"EmailCapturePopup.popupHidden">(this) || !_input)
        return;
    // The server has paid the coins, whether or not the player has waited to see them.
    payOut(true);
    // The animation goes first, since its remaining steps use the buttons and clips that are
    // released below.
    _animation = DestroyUtils::destroy(_animation);
    setWaiting(false);
    setInputShown(false);
    // Comes after setInputShown(false), which still needs the field. From now on the null value
    // tells late answers from the server that the popup is gone.
    _input = DestroyUtils::destroy(_input);
    for (auto* button : {&_closeButton, &_submitButton, &_playButton})
        *button = DestroyUtils::destroy(*button);
    _thanksMessage = _tryAgainNotification = _coinsAward = nullptr;
}
