#pragma once

#include "runtime/Runtime.h"

// Leads the player to the store's page of the game, to rate it.
class IAppRaterService : public Interface {
    INTERFACE()
    virtual void init() = 0;
    virtual void rateUs() = 0;
};

class AppRaterService : public Object {
    CLASS()
public:
    static inline Ref<IAppRaterService> instance;
};

class MobileAppRaterService : public Object, public virtual IAppRaterService {
    CLASS()
public:
    void init() override {}
    // Not built yet: the way to the store.
    void rateUs() override {}
};
