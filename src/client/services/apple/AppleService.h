#pragma once

#include "runtime/Runtime.h"

// Signs the player in with the account of the phone's maker.
class IAppleService : public Interface {
    INTERFACE()
    virtual void init() = 0;
};

class AppleService : public Object {
    CLASS()
public:
    static inline Ref<IAppleService> appleService;
};

// Not built yet: the sign-in.
class MobileAppleService : public Object, public virtual IAppleService {
    CLASS()
public:
    void init() override {}
};
