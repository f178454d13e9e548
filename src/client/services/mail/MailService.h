#pragma once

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
