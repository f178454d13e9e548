#pragma once

class IShareService : public Interface {
    INTERFACE()
    virtual void init() = 0;
    // Hands the text to the device's own way of sharing.
    virtual void share(Text text) = 0;
    // With the game's page in the store behind it.
    virtual void shareWithAppUrl(Text text) = 0;
    // Opens the game's page in the social network.
    virtual void launchFacebookAppPage() = 0;
};

class ShareService : public Object {
    CLASS()
public:
    // Null until the game controller fills it.
    static inline Ref<IShareService> instance;
};

class BaseShareService : public Object, public virtual IShareService {
    CLASS()
public:
    void init() override {}
    void share(Text) override {}
    void shareWithAppUrl(Text) override {}
    void launchFacebookAppPage() override;
    virtual void launchFacebookPage(Text pageId, Text pageName) = 0;
};

// On computers, which have nothing to share with.
class WebShareService : public BaseShareService {
    CLASS()
public:
    void launchFacebookPage(Text pageId, Text pageName) override;
};
