#pragma once

#include "platform/extensions/Sharing.h"

// Writes the mail in the computer's own mail program, through a "mailto:" link. A link carries no files, so the mail
// says where they are.
class LinkMailComposer final : public MailComposer {
    CLASS()
public:
    bool isSupported() override { return true; }
    bool isMailSupported() override { return true; }
    void compose(Ref<Mail> mail) override;
};
