#pragma once

#include "common/tasks/AbstractTask.h"

class BasicUser;
class OrvixRPC;
class SocialFriend;

// Waits until the player's friends are there.
class InitPlayerFriendsTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

// Makes one list of the friends in the social network and of those whom the server knows.
class LoadUserFriendsTask : public AbstractTask {
    CLASS()
public:
    using Users = List<Ref<BasicUser>>;

    // Once it has completed.
    Ref<Users> users = make<Users>();

    // The server's users come first. Those who are friends in the social network take their names from there; the
    // others lose their ids in it.
    static Ref<Users> merge(Ref<Users> ofServer, Ref<Users> ofNetwork);

    void cancel() override;
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onSocialFriends(Ref<List<Ref<SocialFriend>>> friends);
    void askServer(Ref<Users> ofNetwork);

    Ref<OrvixRPC> _call;
    bool _isCancelled = false;
};

// Sends coins or a gift to friends: through the social network's dialog where they have ids there, then through the
// server. It completes before the server has answered, and never fails.
class SendToFriendsTask : public AbstractTask {
    CLASS()
public:
    explicit SendToFriendsTask(bool sendGift = true) : sendGift(sendGift) {}

    const bool sendGift;
    // They take the place of `userIds` and `fbUserOrInvitableIds`.
    Ref<List<Ref<BasicUser>>> friends;
    Ref<List<double>> userIds;
    // For the server, when no dialog is shown.
    Ref<List<Text>> fbUserIds;
    // For the dialog.
    Ref<List<Text>> fbUserOrInvitableIds;
    bool forceFacebookPopup = false;

    // Whom the server has reached; null until it has answered.
    PROPERTY Ref<List<double>> sentUserIds() const { return _sentUserIds; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void takeIdsOfFriends();
    void openDialog();
    void sendToServer(Ref<List<Text>> socialIds);

    Ref<List<double>> _sentUserIds;
};
