#pragma once

#include "platform/extensions/Extension.h"

// The system's own way to pass a text on to friends, and to start other programs.
class ShareSheet : public Extension<ShareSheet> {
    CLASS()
public:
    virtual void share(Text) {}
    // By its package on one system, and its URL scheme on the other.
    virtual bool isAppInstalled(Text, Text) { return false; }
    // With an action, a link to what it shall show and a link with parameters.
    virtual void launchApp(Text, Text, Text, Text, Text) {}
    // "completed", "cancelled", "failed" or "closed", with the activity chosen and an error's text.
    Ref<Signal<Text, Text, Text>> ended = make<Signal<Text, Text, Text>>();
};

class MailAttachment : public Object {
    CLASS()
public:
    Text nativePath, mimeType, name;
};

class Mail : public Object {
    CLASS()
public:
    Text subject, body;
    // Addresses, with commas between them.
    Text to = "", cc = "", bcc = "";
    Ref<List<Ref<MailAttachment>>> attachments = make<List<Ref<MailAttachment>>>();
};

// The system's own form for a mail, which the player sends.
class MailComposer : public Extension<MailComposer> {
    CLASS()
public:
    virtual bool isMailSupported() { return false; }
    virtual void compose(Ref<Mail>) {}
    // The kind of the event and its details.
    Ref<Signal<Text, Text>> ended = make<Signal<Text, Text>>();
    Ref<Signal<Text, Text>> attachmentFailed = make<Signal<Text, Text>>();
};

// The system's own question for a rating.
class ReviewDialog : public Extension<ReviewDialog> {
    CLASS()
public:
    virtual bool canShow() { return false; }
};
