#pragma once

#include "runtime/Runtime.h"

class IShareService : public Interface {
    INTERFACE()
    // Hands the text to the device's own way of sharing.
    virtual void share(Text text) = 0;
    // Opens the game's page in the social network.
    virtual void launchFacebookAppPage() = 0;
};

class ShareService : public Object {
    CLASS()
public:
    // Null on a device that can't share.
    static inline Ref<IShareService> instance;
};

// On computers, through the page of the social network. It can't yet.
class WebShareService : public Object, public virtual IShareService {
    CLASS()
public:
    void share(Text) override {}
    // Not built yet: the way to that page.
    void launchFacebookAppPage() override {}
};

// It can't yet, either.
class MobileShareService : public Object, public virtual IShareService {
    CLASS()
public:
    virtual void init() {}
    void share(Text) override {}
    // Not built yet: the way to that page.
    void launchFacebookAppPage() override {}
};
