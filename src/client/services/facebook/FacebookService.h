#pragma once

#include "runtime/Runtime.h"

// The player's friends and account in the social network.
class IFacebookService : public Interface {
    INTERFACE()
    // Whether the player has connected the game to it on this device.
    virtual bool isUserConfiguredAsConnected() = 0;
};

class FacebookService : public Object {
    CLASS()
public:
    static inline Ref<IFacebookService> instance;
};

// It can't connect yet.
class MobileFacebookService : public Object, public virtual IFacebookService {
    CLASS()
public:
    virtual void init() {}
    bool isUserConfiguredAsConnected() override { return false; }
};
