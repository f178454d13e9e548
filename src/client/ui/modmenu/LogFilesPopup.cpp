/*
 * Lets a tester pick log files, add a comment and choose a target, then zips the logs and delivers
 * them by mail, to the server or both. LogFilesPopup collects the choices in three steps and hands
 * them to a LogFilesSender, which starts from the popup's close callback and shows its own
 * progress popup. The upload is a chain of callbacks: each part is sent from the answer to the one
 * before it, and after the last part the sender polls CloudDocumentStore under the zip's name
 * until a link appears there.
 */
#include "ui/modmenu/LogFilesPopup.h"

#include "ApplicationRestartHelper.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SimpleList.h"
#include "common/gui/SmartButton.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/Base64.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DateFormatUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/application/Application.h"
#include "platform/clock/Clock.h"
#include "platform/extensions/Sharing.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/application/logger/LogFilesManager.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

static constinit Log logger(LogFilesPopup::record);

constexpr auto kPackage = "gpu/core/application/local-logs-popup.starpak";
constexpr int kLastStep = 3, kPartSize = 102400;
constexpr int kPartTimeoutMs = 120'000, kBetweenPollsMs = 2000, kBeforeZippingMs = 100;

static Text reporter() { return TesterActions::userName().orEmpty(); }

static void setLabel(const Ref<SmartButton>& button, const Text& text)
{
    ContainerUtils::updateSmartTextField(button->raraClip(), "label", text);
}

void CloudDocumentStore::getContent(Text name, Function<void(Text)> callback)
{
    auto call = make<OrvixRPC>("cloudDocumentFacade", "getContent", make<GenericData>()->add("name", name));
    // An answer that isn't text is passed on as an empty string, just like a failure, so callers
    // have one case to handle for "nothing yet".
    call->addCallback({call, [callback](Value content) { callback(content.isText() ? content.toText() : ""); }})
        ->onFailure({call, [callback] { callback(""); }})
        ->ignoreErrors()
        ->call();
}

// ---- The popup ----

void LogFilesPopup::toggle()
{
    // The shared pointer is cleared before the popup is asked to close, so a further toggle()
    // opens a new popup instead of closing the old one twice.
    if (auto shown = std::exchange(SharedInstance, nullptr))
        return shown->popupCloseRequest();
    auto popup = SharedInstance = make<LogFilesPopup>();
    popup->getCompleteSignal()->addOnce(popup, [popup] {
        // By the time this popup completes, toggle() may already have opened another one, whose
        // pointer must not be cleared.
        if (SharedInstance == popup)
            SharedInstance = nullptr;
    });
    // The pointer is static, so without this it would still refer to the old popup after an
    // application restart.
    ApplicationRestartHelper::onNextRestart([] { SharedInstance = nullptr; });
    popup->show();
}

void LogFilesPopup::showImpl() { initOnRaraPakInGpu(kPackage, {this, &LogFilesPopup::init}); }

// Returns a comment like "K-3007", which makes the report easy to refer to.
static Text randomComment()
{
    // Zero is left out, so each digit is from 1 to 9.
    auto digit = [] { return CollectionUtils::randomIndex(9) + 1; };
    return Text::ofUnit(char16_t('A' + CollectionUtils::randomIndex(26))) + "-" + digit() + "00" + digit();
}

void LogFilesPopup::init()
{
    popup = GuiUtils::createClip("LocalLogFilesPopup");
    initFileList();
    showName();
    popup->fishSmartButton("changeNameButton")->clicked()->add(this, [this] {
        // The name is shown again once the prompt has been answered.
        TesterActions::promptForUserName({this, &LogFilesPopup::showName});
    });
    _toServer = checkBox("chkServer", "Send to server", true);
    _toMail = checkBox("chkMail", "Send to mail", false);
    _comment = as<InputTextField>(popup->fish("txtComments"));
    _comment->setText(randomComment());

    addPopupClosingListener(popup->fish("closeButton"));
    _next = popup->fishSmartButton("nextButton");
    _back = popup->fishSmartButton("backButton");
    setLabel(_back, "BACK");
    _next->clicked()->add(this, [this] { _step == kLastStep ? send() : goToStep(_step + 1); });
    _back->clicked()->add(this, [this] { goToStep(std::max(_step - 1, 1)); });
    // This must come last, because goToStep() uses the comment field and both step buttons.
    goToStep(1);
}

void LogFilesPopup::initFileList()
{
    _logs = LogFilesManager::listLogs();
    _logs->first()->selected = true;
    _fileList = make<SimpleList>(popup->fishRaraClip("fileList"), _logs);
    _fileList->setRenderer([](Ref<RaraClip> row, Value item) {
        row->fishSmartButton("button")->setPressed(item.as<LogFile>()->selected);
        ContainerUtils::updateSmartTextField(row, "descriptionLabel", item.as<LogFile>()->description);
    });
    _fileList->selected->add(this, [this](Ref<SimpleListSelectionEvent> event) {
        // The choice is stored in the LogFile itself. The renderer reads it back, so the refresh
        // is what makes the row's button change.
        event->item.as<LogFile>()->selected ^= true;
        _fileList->refresh();
    });
}

Ref<SmartButton> LogFilesPopup::checkBox(Text name, Text label, bool isChecked)
{
    auto box = popup->fishSmartButton(name);
    auto check = [box, label](bool isOn) {
        box->setPressed(isOn);
        setLabel(box, label);
    };
    // The button's pressed state is the sole record of the choice, and send() reads it from there.
    box->clicked()->add(this, [box, check] { check(!box->pressed()); });
    check(isChecked);
    return box;
}

void LogFilesPopup::showName()
{
    if (popup)
        ContainerUtils::updateSmartTextField(popup, "nameLabel", reporter());
}

void LogFilesPopup::popupShown()
{
    _comment->install();
    // The first focus removes the random comment so that the tester can type at once. Later
    // focuses keep what has been typed. The native field is requested after install(), which is
    // why this isn't done in init().
    _comment->nativeTextField()->addEventListener("focusIn", {this, [this] {
                                                                  if (!std::exchange(_isCommentTouched, true))
                                                                      _comment->clearText();
                                                              }});
}

void LogFilesPopup::goToStep(int step)
{
    _step = step;
    popup->gotoAndStop(Text("#Step_") + step);
    // init() goes to step 1 before popupShown() has installed the native field, so there may be
    // nothing to align yet.
    if (_comment->nativeTextField())
        _comment->syncNativeTextField();
    _back->setEnabled(step > 1);
    setLabel(_next, step == kLastStep ? "SEND" : "NEXT");
}

void LogFilesPopup::send()
{
    auto chosen = make<List<Ref<LogFile>>>();
    for (auto log : _logs)
        if (log->selected)
            chosen->push(log);
    // Both checks come before the popup is closed, so a tester who forgot something can go back
    // and correct it without losing the other choices.
    if (chosen->isEmpty())
        return ConfirmDialog::showOkDialog("Please select at least 1 log");
    if (!_toServer->pressed() && !_toMail->pressed())
        return ConfirmDialog::showOkDialog("Please select at least 1 send target");
    // The sender gets copies of the button states and the comment's text, since it works on after
    // this popup has gone.
    auto sender = make<LogFilesSender>(chosen, _comment->text(), _toServer->pressed(), _toMail->pressed());
    _comment->removeFromStage();
    closePopup({sender, &LogFilesSender::start});
}

void LogFilesPopup::popupHidden() { _fileList = DestroyUtils::destroy(_fileList); }

// ---- Sending the logs ----

LogFilesSender::LogFilesSender(Ref<List<Ref<LogFile>>> logs, Text comment, bool toServer, bool toMail)
    : _logs(logs), _comment(comment.orEmpty()), _toServer(toServer), _toMail(toMail)
{
}

void LogFilesSender::start()
{
    Text paths = "Zipping the following logs:\n";
    for (auto log : _logs)
        paths += log->file->nativePath() + "\n";
    logger.info("{0}", paths);
    _progress = make<CustomizedPopup>(kPackage, "Send_Progress_Popup");
    _progress->closeButton()->postInit({this, &LogFilesSender::onProgressShown})->show();
}

void LogFilesSender::onProgressShown()
{
    auto clip = _progress->getPopupRaraClip();
    setLabel(clip->fishSmartButton("closeButton"), "CLOSE");
    auto copy = clip->fishSmartButton("copyLinkButton");
    setLabel(copy, "COPY");
    copy->setEnabled(false);
    // The report is put together at the moment of the click, so it contains the link that has
    // arrived by then. The button stays disabled until onPolled() has that link.
    copy->clicked()->add(this, [this] { Application::the().setClipboard(report()); });
    show("linkLabel", "");
    show("statusLabel", "Zipping Logs");
    // Zipping runs in one go inside the callback. The short delay gives the popup a chance to draw
    // "Zipping Logs" first.
    TimeoutHelper::invokeLater({this, &LogFilesSender::zipAndSend}, kBeforeZippingMs);
}

void LogFilesSender::show(Text labelName, Text text)
{
    if (auto clip = _progress->getPopupRaraClip())
        ContainerUtils::updateSmartTextField(clip, labelName, text);
}

Text LogFilesSender::report() const
{
    // The time is that of the call, not that of the logs, and a missing user id appears as -1. The
    // lines of backquotes make chat tools that know Markdown show the report as a block of code.
    return "```\nTime     : " + DateFormatUtils::formatDateAndTime(Clock::the().now()) + "\nReporter : " + reporter()
        + " (" + HostCookieManager::getAppCookie()->read("USER_ID", -1) + ")" + "\nComments : " + _comment
        + "\nVersion  : " + HostVarsManager::getApplicationVersion() + "\nPlatform : " + Platform::current->name()
        + "\nLogs     : " + _logsUrl + "\nEnvironment : " + OrvixEnvironment::current->name() + "\n```";
}

void LogFilesSender::zipAndSend()
{
    // If any of these steps throws, the message replaces the status, and neither the mail nor the
    // upload is started.
    try {
        LogFilesManager::deleteOtherZipFiles();
        _zip = LogFilesManager::zipLogs(_logs, reporter(), _comment);
        _encoded = Base64::encode(LogFilesManager::readBytes(_zip));
    } catch (const Error& error) {
        return show("statusLabel", "The logs can't be zipped: " + error.message());
    }
    // The mail is composed before the upload begins, so the "Logs" line in its body is still
    // empty. The logs travel as the attachment instead.
    if (_toMail)
        sendMail();
    // With mail as the sole target there is no progress left to show.
    if (!_toServer)
        return _progress->popupCloseRequest();
    show("statusLabel", "Sending data to server...");
    // The clock starts after zipping, so the duration shown at the end covers the upload and the
    // wait for the link.
    _startTime = CoreUtils::getTimer2();
    logger.info("Sending logs to server");
    sendPart(0);
}

void LogFilesSender::sendMail()
{
    logger.info("Sending logs to mail");
    auto zip = make<MailAttachment>();
    zip->nativePath = _zip->nativePath();
    zip->mimeType = "application/zip";
    zip->name = _zip->name();
    auto mail = make<Mail>();
    mail->subject = "Client Logs";
    mail->body = report();
    mail->attachments->push(zip);
    MailComposer::the().compose(mail);
}

void LogFilesSender::sendPart(int index)
{
    // The division rounds up so that a shorter rest gets its own part. For 250000 characters,
    // (250000 + 102399) / 102400 gives 3 parts: two of 102400 and one of 45200. The last one has
    // index 2, and 2 + 1 == 3 sets last_part.
    int count = (_encoded.length() + kPartSize - 1) / kPartSize;
    bool isLast = index + 1 == count;
    show("statusLabel", Text("Sending part ") + (index + 1) + " of " + count);
    auto request = make<GenericData>()
                       ->add("name", _zip->name())
                       ->add("zip_part", _encoded.substr(index * kPartSize, kPartSize))
                       ->add("last_part", isLast);
    auto call = make<OrvixRPC>("userFacade", "sendLogs", request)->setAttemptTimeouts({kPartTimeoutMs});
    call->setLogEnabled(false);
    call->addCallback({this, [this, index, isLast](Value answer) {
                           if (isLast) {
                               // This is provisional: onPolled() replaces it with the link from
                               // the document store.
                               _logsUrl = answer.isText() ? answer.toText() : "";
                               return poll();
                           }
                           logger.info("zip length on server: {0}", answer.toText());
                           // Sending from the answer keeps the parts in order, with one request
                           // under way at a time.
                           sendPart(index + 1);
                       }});
    call->call();
}

void LogFilesSender::poll()
{
    // The popup has been closed, so nobody would see the answer.
    if (!_progress->getPopupRaraClip())
        return;
    // One more dot is added at each poll, which shows the tester that the wait goes on.
    show("statusLabel", "Waiting for server upload" + Text(std::string(size_t(++_polls), '.')));
    CloudDocumentStore::getContent(_zip->name(), {this, &LogFilesSender::onPolled});
}

void LogFilesSender::onPolled(Text url)
{
    // Blank content means that the document isn't there yet or that the call failed. Either way
    // the question is repeated after two seconds, until poll() finds the popup closed.
    if (!url.trim())
        return void(TimeoutHelper::invokeLater({this, &LogFilesSender::poll}, kBetweenPollsMs));
    _logsUrl = url;
    show("statusLabel", Text("Done, duration ") + (CoreUtils::getTimer2() - _startTime) / 1000.);
    show("linkLabel", url);
    if (auto clip = _progress->getPopupRaraClip())
        clip->fishSmartButton("copyLinkButton")->setEnabled(true);
}
