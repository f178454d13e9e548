/*
 * Builds one link from the mail's fields and has the application open it; `ended` is dispatched
 * only if that throws an Error.
 */
#include "platform/extensions/desktop/LinkMailComposer.h"

#include "platform/application/Application.h"
#include "platform/data/Uri.h"

void LinkMailComposer::compose(Ref<Mail> mail)
{
    Text body = mail->body;
    for (auto file : mail->attachments)
        body += "Please attach: " + file->nativePath + "\n";
    try {
        // A mailto link writes a line break as %0D%0A, hence "\r\n" before encoding.
        Application::the().openUrl("mailto:" + mail->to + "?subject=" + encodeUriComponent(mail->subject)
            + "&body=" + encodeUriComponent(body.replaceAll("\n", "\r\n")));
    } catch (const Error& error) {
        ended->dispatch("failed", error.message());
    }
}
