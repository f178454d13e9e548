#pragma once

class IShareService : public Interface {
    INTERFACE()
    virtual void init() = 0;
    // Opens the device's own dialog for sharing the text.
    virtual void share(Text text) = 0;
    // Opens the device's own dialog for sharing the text, together with a link to the game's page in the store.
    virtual void shareWithAppUrl(Text text) = 0;
    // Opens the game's page on Facebook.
    virtual void launchFacebookAppPage() = 0;
};

class ShareService : public Object {
    CLASS()
public:
    // The service for sharing texts. Null until the game controller sets it.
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

// The service for computers, which have no dialog for sharing. It only opens the game's page on Facebook.
class WebShareService : public BaseShareService {
    CLASS()
public:
    void launchFacebookPage(Text pageId, Text pageName) override;
};
