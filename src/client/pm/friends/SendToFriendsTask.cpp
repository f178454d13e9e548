/*
 * Sends coins or a gift to friends in up to two steps. The ids are gathered from `friends` if that
 * is set; then the social network's dialog opens if it is forced or has someone to show, and its
 * result decides whether the server is told. Without the dialog, the request goes to the server
 * directly. The send dates are marked before the request and taken back after certain errors.
 */
#include "pm/friends/SendToFriendsTask.h"

#include "Brand.h"
#include "common/utils/ListSearch.h"
#include "data/friends/FriendRequest.h"
#include "platform/log/Log.h"
#include "pm/GiftSendDates.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/friends/FriendsRequests.h"
#include "rpc/OrvixRPC.h"
#include "services/facebook/FacebookService.h"

static constinit Log logger(SendToFriendsTask::record);

void SendToFriendsTask::executeImpl(Ref<ExecutionContext>)
{
    if (friends)
        collectFriendIds();
    if (!fbUserOrInvitableIds)
        fbUserOrInvitableIds = make<List<Text>>();
    // A forced dialog can open with an empty list.
    if (forceFacebookPopup || !fbUserOrInvitableIds->isEmpty())
        openDialog();
    else
        sendToServer(fbUserIds);
}

void SendToFriendsTask::collectFriendIds()
{
    userIds = make<List<double>>();
    fbUserOrInvitableIds = make<List<Text>>();
    for (auto& user : presentIn(friends)) {
        if (user->hasUserId())
            userIds->push(user->id);
        // While that brand is active, no social ids are collected, so the friends are sent to
        // directly by their game ids unless the dialog is forced.
        if (Text socialId = user->fbUserOrInvitableId(); socialId && !Brand::Mirtaz->isActive())
            fbUserOrInvitableIds->push(socialId);
    }
}

void SendToFriendsTask::openDialog()
{
    auto ended = make<Signal<Ref<FacebookRecipientsResult>>>();
    ended->addOnce(this, [this](Ref<FacebookRecipientsResult> result) {
        // A missing result is treated like a dismissed dialog: the task completes without sending.
        result && result->sent ? sendToServer(result->fbUserIds) : dispatchComplete();
    });
    FacebookService::instance->shareService()->sendRequestToRecipients(
        fbUserOrInvitableIds, "Sent you coins", "Send coins to your friends", ended);
}

void SendToFriendsTask::sendToServer(Ref<List<Text>> socialIds)
{
    auto request = make<SendToFriendsRequest>();
    request->userIds = userIds;
    request->fbUserIds = socialIds;
    request->sendGift = sendGift;

    // This list has the same receivers as the request, so that onError can forget exactly those
    // that were marked.
    auto receivers = make<List<Text>>();
    if (userIds)
        for (double id : userIds)
            receivers->push(Text::of(id));
    if (socialIds)
        receivers->append(*socialIds);
    GiftSendDates::markGiftsSentNow(receivers);

    auto onAnswer = [this](Ref<SendToFriendsResponse> answer) { _sentUserIds = answer->userIds; };
    // The lambda holds the list and not the task, which has already completed when an error
    // arrives later.
    auto onError = [receivers](Ref<OrvixRPCError> error) {
        logger.error("Could not send to friends: {0}", error->errorMessage);
        // After other errors, the gifts can have been sent.
        if (error->errorCode && error->errorCode != OrvixRPC::INTERNAL_JSON_PARSE_ERROR)
            GiftSendDates::forgetGifts(receivers);
        return true;
    };
    make<OrvixRPC>("userFacade", "sendToFriends", request, OrvixRPC::Callback{this, onAnswer})
        ->onError({this, onError})
        ->call();
    dispatchComplete();
}
