#pragma once

#include "services/mail/MailService.h"

class MobileMailService : public Object, public virtual IMailService {
    CLASS()
public:
    MobileMailService();

    void sendLogFile() override;
    void sendSupportMail(Text origin = nullptr) override;

    // Whether mails to the support contain the log.
    bool attachLogFile = true;

private:
    static inline bool _isStarted = false;
};
