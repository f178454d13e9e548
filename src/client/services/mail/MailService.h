#pragma once

// Prepares mails with the log attached. The player sends them.
class IMailService : public Interface {
    INTERFACE()
    // Prepares a mail to the developers.
    virtual void sendLogFile() = 0;
    // Prepares a mail to the support team. The origin says where in the application the player has asked for help.
    virtual void sendSupportMail(Text origin = nullptr) = 0;
};

class MailService : public Object {
    CLASS()
public:
    static inline Ref<IMailService> instance;
};
