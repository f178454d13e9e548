#pragma once

#include "platform/extensions/Extension.h"

// Shows the system's own form with which the player can send a text to friends. Also starts other programs.
class ShareSheet : public Extension<ShareSheet> {
    CLASS()
public:
    virtual void share(Text) {}
    // Returns true if another program is installed on the phone. The arguments identify that program: by its package
    // name on one kind of phone, and by its URL scheme on the other.
    virtual bool isAppInstalled(Text, Text) { return false; }
    // Starts another program. The first two arguments are the same as for isAppInstalled(). The others are an action, a
    // link to the content that the program should show, and a link with parameters.
    virtual void launchApp(Text, Text, Text, Text, Text) {}
    // Dispatched when the form for sharing has closed. Carries "completed", "cancelled", "failed" or "closed", then the
    // activity that the player has chosen, and an error message.
    Ref<Signal<Text, Text, Text>> ended = make<Signal<Text, Text, Text>>();
};

// A file that is attached to a mail.
class MailAttachment : public Object {
    CLASS()
public:
    Text nativePath, mimeType, name;
};

// A mail that is prepared for the player.
class Mail : public Object {
    CLASS()
public:
    Text subject, body;
    // The addresses to which the mail is sent, separated by commas.
    Text to = "", cc = "", bcc = "";
    Ref<List<Ref<MailAttachment>>> attachments = make<List<Ref<MailAttachment>>>();
};

// The system's own form for a mail. The player can change the mail, and sends it.
class MailComposer : public Extension<MailComposer> {
    CLASS()
public:
    virtual bool isMailSupported() { return false; }
    virtual void compose(Ref<Mail>) {}
    // Dispatched when the mail form has closed or couldn't be shown. Carries what has happened, and the details.
    Ref<Signal<Text, Text>> ended = make<Signal<Text, Text>>();
    Ref<Signal<Text, Text>> attachmentFailed = make<Signal<Text, Text>>();
};

// The system's own dialog that asks the player for a rating.
class ReviewDialog : public Extension<ReviewDialog> {
    CLASS()
public:
    virtual bool canShow() { return false; }
};
