#pragma once

#include "services/mail/MailService.h"

class MobileMailService : public Object, public virtual IMailService {
    CLASS()
public:
    MobileMailService();

    void sendLogFile() override;
    void sendSupportMail(Text origin = nullptr) override;

    // To a mail to the support.
    bool attachLogFile = true;

private:
    static inline bool _isStarted = false;
};
