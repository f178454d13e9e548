/*
 * Builds mails about problems and opens them in the device's mail composer. The constructor starts
 * the composer, and both send functions check that it supports mail, build the text, attach the
 * logs and pass the mail to compose(). Named aspect hooks can take over at several points: when
 * notifyAspect() returns true, the function ends without composing anything. Problems are only
 * logged, so the caller learns nothing of them.
 */
#include "services/mail/MobileMailService.h"

#include "Brand.h"
#include "GameClock.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DateFormatUtils.h"
#include "common/utils/HostVarsManager.h"
#include "platform/data/DateFields.h"
#include "platform/extensions/Sharing.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "services/OutsideAddresses.h"
#include "services/device/NexesManager.h"

static constinit Log logger(MobileMailService::record);

MobileMailService::MobileMailService()
{
    // The flag is static, so a second object doesn't start the composer or add the listeners
    // again.
    if (NexesManager::instance()->isIgnoreNex(NexName::Message) || _isStarted)
        return;
    try {
        auto& composer = MailComposer::the();
        composer.start();
        logger.info("Messaging supported: {0}", composer.isSupported());
        logger.info("Messaging version: {0}", composer.version());
        logger.info("Mail supported: {0}", composer.isMailSupported());
        composer.ended->add(
            [](Text type, Text details) { logger.info("onMessageComposeHandler:: {0}::{1}", type, details); });
        composer.attachmentFailed->add(
            [](Text type, Text details) { logger.info("onMessageErrorHandler:: {0}::{1}", type, details); });
        // Set only after everything above has succeeded, so that after an error the next object
        // tries again.
        _isStarted = true;
    } catch (const Error& error) {
        logger.info("MobileMailService init error::{0}", error.message());
    }
}

// Returns -1 before the login.
static double playerId() { return UserPm::instance && UserPm::instance->user ? UserPm::instance->user->id : -1; }

// Returns null if there is no log file.
static Ref<File> logFile()
{
    // The holder may not be set yet, and a file object may exist without a file on disk. Both
    // cases give null here.
    auto file = OrvantaLoggingUtils::logContentHolder ? OrvantaLoggingUtils::logContentHolder->getLogFile() : nullptr;
    return file && file->exists() ? file : nullptr;
}

static void attachLogs(Mail& mail, const Text& mimeType)
{
    // The current log comes first, then the previous one. Call this only after logFile() has
    // returned a file, because neither the holder nor the current file is checked for null here.
    for (auto& file : {logFile(), OrvantaLoggingUtils::logContentHolder->getPrevLogFile()}) {
        // There may be no previous log on disk; the mail then has a single attachment.
        if (!file->exists())
            continue;
        auto attachment = make<MailAttachment>();
        attachment->nativePath = file->nativePath();
        attachment->mimeType = mimeType;
        attachment->name = file->name();
        mail.attachments->push(attachment);
    }
}

void MobileMailService::sendLogFile()
{
    if (notifyAspect<"MobileMailService.sendLogFile">(this))
        return;
    if (!MailComposer::the().isMailSupported())
        return logger.info("sendLogFile:: MobileMailService is not supported!");
    // The log is the whole purpose of this mail, so nothing is sent without it. sendSupportMail()
    // does go on without a log.
    if (!logFile())
        return logger.info("There is no log file!");
    logger.info("Sending log file!");

    auto now = DateFields::now();
    auto mail = make<Mail>();
    mail->to = OutsideAddresses::kDevelopersMail;
    mail->subject = Text("Log File from User ") + playerId() + " - at " + now.year + "/" + now.month + "/" + now.day
        + " " + now.hours + ":" + now.minutes;
    mail->body = "\n---------------------------------------------\n[Environment:" + OrvixEnvironment::current->name()
        + "]\n" + "[User Id:" + playerId() + "   Version:" + HostVarsManager::getApplicationVersion() + "]\n";
    attachLogs(*mail, "application/octet-stream");
    MailComposer::the().compose(mail);
}

static Ref<Mail> supportMail(const Text& origin)
{
    // Before the login, the id comes from the cookie, which AccountTakeover::restartFor() also
    // writes. If the cookie holds 42, the subject ends with "User 42"; if it holds no id, with
    // "User -1".
    double player = playerId() != -1 ? playerId() : HostCookieManager::getAppCookie()->read("USER_ID", -1).toNumber();
    auto mail = make<Mail>();
    mail->to = OutsideAddresses::kSupportMail;
    mail->subject = Text("Support Request from User ") + player;
    // The empty lines at the start leave room for the player's text above the separator. The
    // details below it tell the support team where the mail came from.
    mail->body =
        "\n\n\n---------------------------------------------\nPlease write your message above this section.\n[Origin:"
        + Text(origin.orEmpty()) + "]\n" + "[Player:" + player
        + "   Version:" + HostVarsManager::getApplicationVersion() + ", Brand:" + Brand::current->initials() + ", "
        + Platform::current->displayName()
        + ", Date (server): " + DateFormatUtils::formatDateAndTime(GameClock::availableNow()) + "]\n";
    return mail;
}

void MobileMailService::sendSupportMail(Text origin)
{
    if (notifyAspect<"MobileMailService.sendSupportMail">(this))
        return;
    if (!MailComposer::the().isMailSupported())
        return logger.info("sendSupportMail:: MobileMailService is not supported!");
    // Looked up once, so that the log lines and the choice between the two branches below agree.
    auto file = logFile();
    if (file) {
        logger.info("Log file Exists");
        logger.info("Log file name = {0}", file->name());
        logger.info("Log file path = {0}", file->nativePath());
    } else {
        logger.info("sendSupportMail:: There is no log file!");
    }

    auto mail = supportMail(origin);
    // Both conditions must hold. With attachLogFile off, an existing log is mentioned in the log
    // output but not attached.
    if (attachLogFile && file) {
        attachLogs(*mail, "text/plain");
        logger.info("about to send mail with Log File. subject={0}, body={1}, attachments size={2}", mail->subject,
            mail->body, mail->attachments->size());
        // This second hook receives the finished mail and can deliver it in another way, in which
        // case the composer isn't opened.
        if (notifyAspect<"MobileMailService.sendSupportMail.sendWithFile">(
                this, mail->subject, mail->body, mail->to, mail->attachments))
            return;
    } else {
        logger.info("about to send mail without Log File. subject={0}, body={1}", mail->subject, mail->body);
        // Has its own name and gets no attachments, so a hook can tell the two cases apart.
        if (notifyAspect<"MobileMailService.sendSupportMail.sendWithoutFile">(
                this, mail->subject, mail->body, mail->to))
            return;
    }
    // Reached from both branches, unless a hook has taken over.
    MailComposer::the().compose(mail);
}
