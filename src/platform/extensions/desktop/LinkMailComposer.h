#pragma once

#include "platform/extensions/Sharing.h"

// Opens a new mail in the computer's own mail program, through a "mailto:" link. Such a link can't attach files, so the
// text of the mail says where they are.
class LinkMailComposer final : public MailComposer {
    CLASS()
public:
    bool isSupported() override { return true; }
    bool isMailSupported() override { return true; }
    void compose(Ref<Mail> mail) override;
};
