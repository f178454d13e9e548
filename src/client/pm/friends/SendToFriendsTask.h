#pragma once

#include "common/tasks/AbstractTask.h"

class BasicUser;

// Sends coins or a gift to friends. Friends with a Facebook id are first shown in the Facebook dialog. The task
// completes before the server has answered, and never fails.
class SendToFriendsTask : public AbstractTask {
    CLASS()
public:
    explicit SendToFriendsTask(bool sendGift = true) : sendGift(sendGift) {}

    const bool sendGift;
    // The friends to whom to send. If this is set, it replaces `userIds` and `fbUserOrInvitableIds`.
    Ref<List<Ref<BasicUser>>> friends;
    Ref<List<double>> userIds;
    // The Facebook ids that are sent to the server if the Facebook dialog isn't shown.
    Ref<List<Text>> fbUserIds;
    // The Facebook ids of the friends who are shown in the Facebook dialog.
    Ref<List<Text>> fbUserOrInvitableIds;
    bool forceFacebookPopup = false;

    // The friends to whom the server has sent the gift or coins. Null before the server has answered.
    PROPERTY Ref<List<double>> sentUserIds() const { return _sentUserIds; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void collectFriendIds();
    void openDialog();
    void sendToServer(Ref<List<Text>> socialIds);

    Ref<List<double>> _sentUserIds;
};
