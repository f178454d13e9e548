#pragma once

#include "runtime/Runtime.h"

// Writes mails with the log, which the player sends.
class IMailService : public Interface {
    INTERFACE()
    // To the developers.
    virtual void sendLogFile() = 0;
    // The origin says where in the program the player asked for help.
    virtual void sendSupportMail(Text origin = nullptr) = 0;
};

class MailService : public Object {
    CLASS()
public:
    static inline Ref<IMailService> instance;
};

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
