#pragma once

#include "ui/application/facebook/ConnectToFacebookPopupsFlowTask.h"

// The player's friends and account in the social network.
class IFacebookService : public Interface {
    INTERFACE()
    virtual bool isUserConnected() = 0;
    virtual void disconnectFromFacebook() = 0;
    // Whether the player has connected the game to it on this device.
    virtual bool isUserConfiguredAsConnected() = 0;
    PROPERTY virtual Ref<Signal<>> connectionStateChangedSignal() = 0;
    // What a connect button starts.
    virtual Ref<ITask> getConnectToFacebookPopupsFlowTask() = 0;
};

class FacebookService : public Object {
    CLASS()
public:
    static inline Ref<IFacebookService> instance;
};

// Not built yet: the connection; the player never has one.
class MobileFacebookService : public Object, public virtual IFacebookService {
    CLASS()
public:
    virtual void init() {}
    bool isUserConnected() override { return false; }
    void disconnectFromFacebook() override {}
    bool isUserConfiguredAsConnected() override { return false; }
    Ref<Signal<>> connectionStateChangedSignal() override { return _connectionStateChanged; }
    Ref<ITask> getConnectToFacebookPopupsFlowTask() override
    {
        return make<ConnectToFacebookPopupsFlowTask>(FacebookConnectPopupSource::LobbyButton);
    }

private:
    const Ref<Signal<>> _connectionStateChanged = make<Signal<>>();
};
