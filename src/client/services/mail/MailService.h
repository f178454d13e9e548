#pragma once

#include "runtime/Runtime.h"

// Writes mails with the log to the support.
class IMailService : public Interface {
    INTERFACE()
};

class MailService : public Object {
    CLASS()
public:
    static inline Ref<IMailService> instance;
};

// There is no way to a device's mail program yet.
class MobileMailService : public Object, public virtual IMailService {
    CLASS()
};
