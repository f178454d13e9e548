#pragma once

#include "common/tasks/AbstractTask.h"

class BasicUser;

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
