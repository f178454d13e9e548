#pragma once

#include "common/gui/Destroyable.h"
#include "common/tasks/AbstractTask.h"
#include "services/facebook/FacebookService.h"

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

// Knows whether the player is connected in this run. The network's extension is started once in a process, and only on
// phones.
class MobileFacebookService : public Object, public virtual IFacebookService {
    CLASS()
public:
    // From init() until the next restart.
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

    // For the task that connects; nobody is told.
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
