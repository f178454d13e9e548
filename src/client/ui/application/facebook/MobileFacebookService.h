#pragma once

#include "common/gui/Destroyable.h"
#include "common/tasks/AbstractTask.h"
#include "services/facebook/FacebookService.h"

// Posts a picture with a text to the player's wall.
class FacebookMobileShareOnWallTask : public AbstractTask {
    CLASS()
public:
    FacebookMobileShareOnWallTask(Text imageUrl, Text title, Text description)
        : _imageUrl(imageUrl), _title(title), _description(description)
    {
    }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    const Text _imageUrl, _title, _description;
};

// Posts to the player's wall and sends requests to friends.
class MobileFacebookShareService : public Object, public virtual IFacebookShareService, public virtual Destroyable {
    CLASS()
public:
    void shareOnWall(
        Text imageUrl, Text title, Text description, Function<void()> onCompleteFunction = nullptr) override;
    void sendRequestToRecipients(Ref<List<Text>> toFbUserIds, Text message, Text title,
        Ref<Signal<Ref<FacebookRecipientsResult>>> onCompleteSignal) override;
    void postOGUnlockSlot(Text, Text) override {}
    void postOGPlaySlot(Text, Text) override {}
    void destroy() override {}
};

// Connects the game to Facebook, and knows whether the player is connected in this run. The device's Facebook library
// is only started on phones, and only once per process.
class MobileFacebookService : public Object, public virtual IFacebookService {
    CLASS()
public:
    // The shared instance, which exists from init() until the next restart.
    static inline Ref<MobileFacebookService> instance;

    virtual void init();

    PROPERTY Text accessToken() override;
    bool isUserConnected() override { return _userConnected; }
    bool isUserConfiguredAsConnected() override;
    Ref<ITask> getConnectToFacebookPopupsFlowTask() override;
    Ref<ITask> getConnectToFacebookQuietlyTask() override;
    Ref<ITask> getConnectToFacebookTaskOnRoomPlayFlow(Ref<ITask> defaultTask) override;
    Ref<ITask> getConnectToFacebookTaskOnAppLoginFlow(Ref<ITask> defaultTask) override;
    void disconnectFromFacebook() override;
    PROPERTY Ref<Signal<>> connectionStateChangedSignal() override { return _connectionStateChanged; }
    PROPERTY Ref<IFacebookShareService> shareService() override { return _shareService; }

    // Stores whether the player is connected, without dispatching connectionStateChangedSignal(). Only called by the
    // task that connects.
    PROPERTY void setUserConnected(bool connected) { _userConnected = connected; }
    Text facebookUserId;

private:
    void startExtension();
    void onRestart();

    static inline bool _isStarted = false;
    const Ref<MobileFacebookShareService> _shareService = make<MobileFacebookShareService>();
    const Ref<Signal<>> _connectionStateChanged = make<Signal<>>();
    bool _userConnected = false;
};
