/*
 * Loads the player's friends and sends them coins or gifts. Loading asks the social network first
 * if the player is connected, passes the ids found there to the server and merges both answers
 * into one list. Sending gathers ids, opens the network's dialog if there is someone to show in
 * it, and then tells the server. The steps are chained by callbacks, so a path that doesn't go on
 * to the next step has to complete or fail the task, unless the task was cancelled.
 */
#include "pm/friends/FriendsTasks.h"

#include "Brand.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "data/friends/FriendRequest.h"
#include "platform/extensions/Accounts.h"
#include "platform/log/Log.h"
#include "pm/GiftSendDates.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/friends/FriendsRequests.h"
#include "rpc/OrvixRPC.h"
#include "services/facebook/FacebookService.h"

static constinit Log logger(SendToFriendsTask::record);

void InitPlayerFriendsTask::executeImpl(Ref<ExecutionContext>)
{
    PlayerFriendsPm::instance->init({this, &InitPlayerFriendsTask::dispatchComplete});
}

// ---- LoadUserFriendsTask ----

void LoadUserFriendsTask::executeImpl(Ref<ExecutionContext> context)
{
    // If a hook takes over, nothing below runs, so ending the task is left to the hook.
    if (notifyAspect<"LoadUserFriendsTask.executeImpl">(this, context))
        return;
    // The task still succeeds, with `users` as the empty list it started with.
    if (HostVarsManager::getBoolean("without_friends"))
        return dispatchComplete();
    // Without a connection the server is still asked, with no ids. merge() then strips the social
    // ids from the server's users, because none is confirmed.
    if (!FacebookService::instance || !FacebookService::instance->isUserConnected())
        return askServer(make<Users>());
    SocialLogin::the().loadFriends(
        Brand::current->loadInvitableFriends(), {this, &LoadUserFriendsTask::onSocialFriends});
}

void LoadUserFriendsTask::onSocialFriends(Ref<List<Ref<SocialFriend>>> friends)
{
    // Null means that loading failed. An empty list is a valid answer and goes on to the server.
    if (!friends)
        return dispatchError("The social network has not told the player's friends");
    auto ofNetwork = make<Users>();
    for (auto social : friends) {
        // The network's friends become BasicUser objects, so that merge() can put them in the same
        // list as the server's users.
        auto user = make<BasicUser>();
        user->fbUserId = social->id;
        user->fbInvitableId = social->invitableId;
        user->firstName = Text(social->firstName.orEmpty());
        user->lastName = Text(social->lastName.orEmpty());
        user->imageUrl = social->pictureUrl;
        ofNetwork->push(user);
    }
    askServer(ofNetwork);
}

void LoadUserFriendsTask::askServer(Ref<Users> ofNetwork)
{
    // cancel() can come while the network is still loading, when there is no call to destroy yet.
    // This check keeps the late answer from starting one.
    if (_isCancelled)
        return;
    auto socialIds = make<List<Text>>();
    // Friends who are left out here stay in ofNetwork and still reach the merged list.
    for (auto user : ofNetwork)
        if (user->isFacebookUser())
            socialIds->push(user->fbUserId);

    auto onAnswer = [this, ofNetwork](Ref<GetUserFriendsDataResponse> answer) {
        // `users` has to be set before the task completes, because listeners read it then.
        users = merge(answer->users, ofNetwork);
        dispatchComplete();
    };
    auto onError = [this](Ref<OrvixRPCError> error) {
        dispatchError(error->errorMessage);
        return true;
    };
    // The call is kept so that cancel() can destroy it while it is under way.
    _call = make<OrvixRPC>("userFacade", "getUserFriendsData", make<GetUserFriendsDataRequest>(socialIds),
        OrvixRPC::Callback{this, onAnswer});
    _call->onError({this, onError})->ignoreErrors()->call();
}

Ref<LoadUserFriendsTask::Users> LoadUserFriendsTask::merge(Ref<Users> ofServer, Ref<Users> ofNetwork)
{
    // The list is new, but the users in it are the server's own objects, and the steps below
    // change them.
    auto all = make<Users>(presentIn(ofServer));
    std::unordered_map<Text, Ref<BasicUser>> players;
    // Each server user gives up the social id here and gets it back only if the network confirms
    // it. With server ids 7 and 9 and network ids 7 and 12, user 7 keeps the id, user 9 loses it,
    // and user 12 is appended. If two server users share an id, the first one is matched.
    for (auto user : all)
        if (Text id = std::exchange(user->fbUserId, nullptr))
            players.try_emplace(id, user);

    for (auto& social : presentIn(ofNetwork)) {
        // A friend without a social id can't be matched and is appended as a new user.
        auto known = social->fbUserId ? players.find(social->fbUserId) : players.end();
        auto user = known == players.end() ? social : known->second;
        if (user == social) {
            all->push(user);
        } else {
            // The picture isn't copied, so a matched user keeps the server's one.
            user->fbUserId = social->fbUserId;
            user->firstName = social->firstName;
            // The network gives only a first and a last name. A middle name left from the server
            // would mix two names.
            user->middleName = "";
            user->lastName = social->lastName;
        }
        user->facebookFriend = true;
    }
    return all;
}

void LoadUserFriendsTask::cancel()
{
    _isCancelled = true;
    // The field is cleared first, so a second cancel(), such as the one from destroy(), has no
    // call left to destroy.
    if (auto call = std::exchange(_call, nullptr))
        call->destroy();
}

void LoadUserFriendsTask::destroy()
{
    cancel();
    AbstractTask::destroy();
}

// ---- SendToFriendsTask ----

void SendToFriendsTask::executeImpl(Ref<ExecutionContext>)
{
    if (friends)
        takeIdsOfFriends();
    // The check below and the dialog both need a list, even an empty one.
    if (!fbUserOrInvitableIds)
        fbUserOrInvitableIds = make<List<Text>>();
    if (forceFacebookPopup || !fbUserOrInvitableIds->isEmpty())
        openDialog();
    else
        sendToServer(fbUserIds);
}

void SendToFriendsTask::takeIdsOfFriends()
{
    // Lists set by the caller are dropped, but fbUserIds is kept and is still sent if no dialog
    // opens.
    userIds = make<List<double>>();
    fbUserOrInvitableIds = make<List<Text>>();
    for (auto& user : presentIn(friends)) {
        // A friend who has both kinds of id goes into both lists.
        if (user->hasUserId())
            userIds->push(user->id);
        if (Text socialId = user->fbUserOrInvitableId(); socialId && !Brand::Mirtaz->isActive())
            fbUserOrInvitableIds->push(socialId);
    }
}

void SendToFriendsTask::openDialog()
{
    auto ended = make<Signal<Ref<FacebookRecipientsResult>>>();
    // If the dialog is dismissed, nobody gets anything, not even the friends in userIds. Otherwise
    // the ids that the dialog reports are used in place of fbUserIds.
    ended->addOnce({this, [this](Ref<FacebookRecipientsResult> result) {
                        result && result->sent ? sendToServer(result->fbUserIds) : dispatchComplete();
                    }});
    FacebookService::instance->shareService()->sendRequestToRecipients(
        fbUserOrInvitableIds, "Sent you coins", "Send coins to your friends", ended);
}

void SendToFriendsTask::sendToServer(Ref<List<Text>> socialIds)
{
    auto request = make<SendToFriendsRequest>();
    request->userIds = userIds;
    request->fbUserIds = socialIds;
    request->sendGift = sendGift;

    // Game ids are turned into text, so that both kinds of id fit in one list for GiftSendDates.
    auto receivers = make<List<Text>>();
    if (userIds)
        for (double id : userIds)
            receivers->push(Text::of(id));
    if (socialIds)
        receivers->append(*socialIds);
    // The gifts are marked before the answer, because the task completes without waiting for it.
    // onError takes the marks back if needed.
    GiftSendDates::markGiftsSentNow(receivers);

    auto onAnswer = [this](Ref<SendToFriendsResponse> answer) { _sentUserIds = answer->userIds; };
    auto onError = [receivers](Ref<OrvixRPCError> error) {
        logger.error("Could not send to friends: {0}", error->errorMessage);
        // After any other failure the gifts may have gone out.
        if (error->errorCode && error->errorCode != OrvixRPC::INTERNAL_JSON_PARSE_ERROR)
            GiftSendDates::forgetGifts(receivers);
        return true;
    };
    make<OrvixRPC>("userFacade", "sendToFriends", request, OrvixRPC::Callback{this, onAnswer})
        ->onError({this, onError})
        ->call();
    dispatchComplete();
}
