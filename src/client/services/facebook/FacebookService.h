#pragma once

#include "runtime/Runtime.h"

class ITask;

// The result of a request that the player has sent to Facebook friends.
class FacebookRecipientsResult : public Object {
    CLASS()
public:
    FacebookRecipientsResult(bool sent, Ref<List<Text>> fbUserIds) : sent(sent), fbUserIds(fbUserIds) {}

    const bool sent;
    // The friends whom the request has reached.
    const Ref<List<Text>> fbUserIds;
};

class IFacebookShareService : public Interface {
    INTERFACE()
    virtual void shareOnWall(
        Text imageUrl, Text title, Text description, Function<void()> onCompleteFunction = nullptr) = 0;
    // Sends a request to these friends. onCompleteSignal is dispatched once, whatever the result is.
    virtual void sendRequestToRecipients(Ref<List<Text>> toFbUserIds, Text message, Text title,
        Ref<Signal<Ref<FacebookRecipientsResult>>> onCompleteSignal) = 0;
    virtual void postOGUnlockSlot(Text roomName, Text roomVisualName) = 0;
    virtual void postOGPlaySlot(Text roomName, Text roomVisualName) = 0;
};

// The player's Facebook account and friends.
class IFacebookService : public Interface {
    INTERFACE()
    // The token of the player's Facebook login. Null if the player isn't logged in. The token is sent to the game
    // server, but must never appear in a log.
    PROPERTY virtual Text accessToken() = 0;
    // Returns whether the player is connected in this run of the application.
    virtual bool isUserConnected() = 0;
    // Returns whether the player has connected the game to Facebook on this device.
    virtual bool isUserConfiguredAsConnected() = 0;

    // Returns the task that connects the player to Facebook after a click on a button.
    virtual Ref<ITask> getConnectToFacebookPopupsFlowTask() = 0;
    virtual Ref<ITask> getConnectToFacebookQuietlyTask() = 0;
    // These functions return a task that invites the player to connect to Facebook, or the default task if the player
    // shouldn't be invited now.
    virtual Ref<ITask> getConnectToFacebookTaskOnRoomPlayFlow(Ref<ITask> defaultTask) = 0;
    virtual Ref<ITask> getConnectToFacebookTaskOnAppLoginFlow(Ref<ITask> defaultTask) = 0;
    virtual void disconnectFromFacebook() = 0;

    // Dispatched after each connection and disconnection.
    PROPERTY virtual Ref<Signal<>> connectionStateChangedSignal() = 0;
    PROPERTY virtual Ref<IFacebookShareService> shareService() = 0;
};

class FacebookService : public Object {
    CLASS()
public:
    // The current service. Each start of the application creates a new one.
    static inline Ref<IFacebookService> instance;
};
