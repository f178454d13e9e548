#pragma once

#include "runtime/Runtime.h"

class ITask;

// How a request to friends has ended.
class FacebookRecipientsResult : public Object {
    CLASS()
public:
    FacebookRecipientsResult(bool sent, Ref<List<Text>> fbUserIds) : sent(sent), fbUserIds(fbUserIds) {}

    const bool sent;
    // Whom it has reached.
    const Ref<List<Text>> fbUserIds;
};

class IFacebookShareService : public Interface {
    INTERFACE()
    virtual void shareOnWall(
        Text imageUrl, Text title, Text description, Function<void()> onCompleteFunction = nullptr) = 0;
    // The signal tells the end once, whichever it is.
    virtual void sendRequestToRecipients(Ref<List<Text>> toFbUserIds, Text message, Text title,
        Ref<Signal<Ref<FacebookRecipientsResult>>> onCompleteSignal) = 0;
    virtual void postOGUnlockSlot(Text roomName, Text roomVisualName) = 0;
    virtual void postOGPlaySlot(Text roomName, Text roomVisualName) = 0;
};

// The player's friends and account in the social network.
class IFacebookService : public Interface {
    INTERFACE()
    // Null without a login. It goes to the game server, and into no log.
    PROPERTY virtual Text accessToken() = 0;
    // In this run.
    virtual bool isUserConnected() = 0;
    // Whether the player has connected the game to it on this device.
    virtual bool isUserConfiguredAsConnected() = 0;

    // What a connect button starts.
    virtual Ref<ITask> getConnectToFacebookPopupsFlowTask() = 0;
    virtual Ref<ITask> getConnectToFacebookQuietlyTask() = 0;
    // The default task when no invitation is due.
    virtual Ref<ITask> getConnectToFacebookTaskOnRoomPlayFlow(Ref<ITask> defaultTask) = 0;
    virtual Ref<ITask> getConnectToFacebookTaskOnAppLoginFlow(Ref<ITask> defaultTask) = 0;
    virtual void disconnectFromFacebook() = 0;

    // After each connection and each disconnection.
    PROPERTY virtual Ref<Signal<>> connectionStateChangedSignal() = 0;
    PROPERTY virtual Ref<IFacebookShareService> shareService() = 0;
};

class FacebookService : public Object {
    CLASS()
public:
    // Each start of the application has its own.
    static inline Ref<IFacebookService> instance;
};
