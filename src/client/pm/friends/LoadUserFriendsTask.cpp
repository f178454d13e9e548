/*
 * Builds one list of friends from the social network and the server. The network is asked first if
 * the player is connected, because the server needs the ids found there; merge() then joins both
 * answers, and the task completes. Cancelling works in either phase: a flag stops the step to the
 * server, and a call already made is destroyed.
 */
#include "pm/friends/LoadUserFriendsTask.h"

#include "Brand.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "data/friends/FriendRequest.h"
#include "platform/extensions/Accounts.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/friends/FriendsRequests.h"
#include "pm/friends/SendToFriendsTask.h"
#include "rpc/OrvixRPC.h"
#include "services/facebook/FacebookService.h"

void LoadUserFriendsTask::executeImpl(Ref<ExecutionContext> context)
{
    // A hook that takes over must also end the task, since nothing after this line runs.
    if (notifyAspect<"LoadUserFriendsTask.executeImpl">(this, context))
        return;
    if (HostVarsManager::getBoolean("without_friends"))
        return dispatchComplete();
    // A player without a connection still gets the friends whom the server knows.
    if (!FacebookService::instance || !FacebookService::instance->isUserConnected())
        return askServer(make<Users>());
    SocialLogin::the().loadFriends(
        Brand::current->loadInvitableFriends(), {this, &LoadUserFriendsTask::onSocialFriends});
}

void LoadUserFriendsTask::onSocialFriends(Ref<List<Ref<SocialFriend>>> friends)
{
    // Only null counts as a failure. A player with no friends there goes on with an empty list.
    if (!friends)
        return dispatchError("Could not load the player's friends from Facebook");
    auto ofNetwork = make<Users>();
    for (auto social : friends) {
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
    // The network's answer can arrive after cancel(), and it must not start a call that nobody
    // would destroy.
    if (_isCancelled)
        return;
    auto socialIds = make<List<Text>>();
    for (auto user : ofNetwork)
        if (user->isFacebookUser())
            socialIds->push(user->fbUserId);

    // The lambda holds ofNetwork, which merge() needs once the server has answered.
    auto onAnswer = [this, ofNetwork](Ref<GetUserFriendsDataResponse> answer) {
        users = merge(answer->users, ofNetwork);
        dispatchComplete();
    };
    auto onError = [this](Ref<OrvixRPCError> error) {
        dispatchError(error->errorMessage);
        return true;
    };
    _call = make<OrvixRPC>("userFacade", "getUserFriendsData", make<GetUserFriendsDataRequest>(socialIds),
        OrvixRPC::Callback{this, onAnswer});
    _call->onError({this, onError})->ignoreErrors()->call();
}

Ref<LoadUserFriendsTask::Users> LoadUserFriendsTask::merge(Ref<Users> ofServer, Ref<Users> ofNetwork)
{
    auto all = make<Users>(presentIn(ofServer));
    std::unordered_map<Text, Ref<BasicUser>> players;
    // Taking the ids away first means that only confirmed friends end up with one. If the server
    // sends ids 3 and 5 and the network only 5, user 3 stays in the list without a social id.
    for (auto user : all)
        if (Text id = std::exchange(user->fbUserId, nullptr))
            players.try_emplace(id, user);

    for (auto& social : presentIn(ofNetwork)) {
        auto known = social->fbUserId ? players.find(social->fbUserId) : players.end();
        auto user = known == players.end() ? social : known->second;
        // The same object means that no server user matched, so the friend is new to the list. In
        // the other case the user is already in it and only gets the network's id and names.
        if (user == social) {
            all->push(user);
        } else {
            user->fbUserId = social->fbUserId;
            user->firstName = social->firstName;
            user->middleName = "";
            user->lastName = social->lastName;
        }
        // Matched and appended users both get this mark. Users known only to the server aren't
        // touched.
        user->facebookFriend = true;
    }
    return all;
}

void LoadUserFriendsTask::cancel()
{
    // The flag is never reset, so a cancelled task can't be used to load again.
    _isCancelled = true;
    if (auto call = std::exchange(_call, nullptr))
        call->destroy();
}

void LoadUserFriendsTask::destroy()
{
    cancel();
    AbstractTask::destroy();
}
