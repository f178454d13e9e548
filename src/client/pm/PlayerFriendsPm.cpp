/*
 * Loads the player's friends with a task, holds them together with the friend requests in both
 * directions, and renews the received requests by polling. init() queues its callback in
 * `_initCompleted`, and both success and failure of the load lead to releaseWaiters(). When the
 * Facebook connection changes after a load, everything is cleared and polling is registered again.
 * The friends are then loaded by the next init(), or at once if callbacks are still queued.
 */
#include "pm/PlayerFriendsPm.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/friends/FriendRequest.h"
#include "data/lobby/InboxMessage.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/InboxPm.h"
#include "pm/friends/FriendsRequests.h"
#include "pm/friends/InitPlayerFriendsTask.h"
#include "pm/friends/LoadUserFriendsTask.h"
#include "pm/friends/SendToFriendsTask.h"
#include "rpc/CallFailure.h"
#include "services/facebook/FacebookService.h"
#include "ui/polling/DataPollingService.h"

static constinit Log logger(PlayerFriendsPm::record);

static bool isConnected() { return FacebookService::instance && FacebookService::instance->isUserConnected(); }

void PlayerFriendsPm::destroyByContext()
{
    instance = nullptr;
    // The task's signals have listeners in this object, so a running load must not outlive it.
    dropLoad();
}

// ---- Loading ----

Ref<ITask> PlayerFriendsPm::getInitTask() { return make<InitPlayerFriendsTask>(); }

void PlayerFriendsPm::init(Function<void()> callOnInit)
{
    // If the aspect returns true, it has taken over the call: no load starts, and the callback
    // isn't queued here.
    if (notifyAspect<"PlayerFriendsPm.init">(this, callOnInit))
        return;
    logger.info("PlayerFriendsPm.init begin. initialized={0}", _initialized);
    // The callback is queued before the state is checked, so one path serves three cases: friends
    // that are loaded release it at once, a running load releases it at its end, and otherwise a
    // new load is started for it.
    if (callOnInit)
        _initCompleted->addOnce(callOnInit);
    if (_initialized)
        releaseWaiters();
    else if (!_loadUserFriendsTask)
        load();
}

void PlayerFriendsPm::load()
{
    // Changes are heard from the start of the load, but onConnectionStateChanged() ignores them
    // until the friends are there. clear() removes the listener.
    if (auto network = FacebookService::instance)
        network->connectionStateChangedSignal()->add(this, &PlayerFriendsPm::onConnectionStateChanged);
    logger.info("Creating loadUserFriendsTask");
    // The member is set before execute(), because the completion handler reads the users from it.
    // The local reference keeps the task alive if it ends within execute() and dropLoad() empties
    // the member.
    auto task = _loadUserFriendsTask = make<LoadUserFriendsTask>();
    task->getCompleteSignal()->addOnce(this, &PlayerFriendsPm::onLoadUserFriendsCompleted);
    task->getErrorSignal()->addOnce(this, &PlayerFriendsPm::onLoadUserFriendsError);
    task->execute();
}

void PlayerFriendsPm::dropLoad()
{
    // The member is emptied before destroy(), so anything that runs during destroy() already sees
    // that no load is active.
    if (auto task = std::exchange(_loadUserFriendsTask, nullptr))
        task->destroy();
}

void PlayerFriendsPm::onLoadUserFriendsCompleted()
{
    if (notifyAspect<"PlayerFriendsPm.onLoadUserFriendsCompleted">(this))
        return;
    // Kept for onConnectionStateChanged(), which must know whether this list was loaded with a
    // connection.
    _loadedWithConnection = isConnected();
    logger.info("onLoadUserFriendsCompleted - start. isUserConnected={0}", _loadedWithConnection);
    // The users are taken before dropLoad() gives up the task. The list and the flag are set
    // before the waiters run, because these may read the friends or call init() again.
    _friends = _loadUserFriendsTask->users;
    _initialized = true;
    dropLoad();
    releaseWaiters();
}

void PlayerFriendsPm::onLoadUserFriendsError(Text failureText)
{
    ClientActivityPm::staticLogClientError("#USER_FRIENDS_LOAD_ERROR# error=" + failureText);
    // `_initialized` stays false, so the next init() loads again. The task must be gone before the
    // waiters run, since init() starts no load while one is set.
    dropLoad();
    releaseWaiters();
}

// Replaces the signal first, because listeners can add themselves again for the next load.
void PlayerFriendsPm::releaseWaiters() { std::exchange(_initCompleted, make<Signal<>>())->dispatch(); }

void PlayerFriendsPm::clear()
{
    if (notifyAspect<"PlayerFriendsPm.clear">(this))
        return;
    logger.info("Clear");
    // This also ends the polling, so a caller that still needs it must register again afterwards.
    DataPollingService::instance->removeDataPollingScheduler(DataPollingSchedulerId::Scheduler_300_Seconds, this);
    if (auto network = FacebookService::instance)
        network->connectionStateChangedSignal()->remove(this, &PlayerFriendsPm::onConnectionStateChanged);
    _initialized = false;
    // New lists are made instead of emptying the old ones. A list that somebody got earlier keeps
    // its content, but no longer follows changes.
    _friends = make<Users>();
    _incomingFriendRequests = make<Requests>();
    _outgoingFriendRequestUserIds = make<List<double>>();
    lastIncomingFriendRequestTime = 0;
    dropLoad();
    // Callbacks whose load was just dropped are still queued, and without a new load they would
    // wait until somebody else calls init().
    if (_initCompleted->listenerCount() > 0)
        load();
}

void PlayerFriendsPm::onConnectionStateChanged()
{
    // The list is kept only if it was loaded with a connection and there is one now. After a login
    // that follows a load without connection, or after a logout, it is thrown away.
    if (!_initialized || (isConnected() && _loadedWithConnection))
        return;
    clear();
    registerToDataPolling();
}

// ---- Friends ----

Ref<PlayerFriendsPm::Users> PlayerFriendsPm::friendsWithUserId() const
{
    return allIn(_friends, [](const BasicUser& user) { return user.hasUserId(); });
}

Ref<BasicUser> PlayerFriendsPm::getFriendUserById(double userId) const
{
    return firstIn(_friends, [&](const BasicUser& user) { return user.id == userId; });
}

bool PlayerFriendsPm::isFacebookFriend(double userId) const
{
    auto user = getFriendUserById(userId);
    return user && user->facebookFriend;
}

Ref<UserRelationStatus> PlayerFriendsPm::getFriendRelationStatus(double userId) const
{
    // The first match wins, so a friend counts as a friend even if a request with the same user is
    // still listed.
    if (isFriend(userId))
        return UserRelationStatus::Friends;
    if (getIncomingFriendRequestByUserId(userId))
        return UserRelationStatus::WaitingMe;
    return hasOutgoingFriendRequest(userId) ? UserRelationStatus::WaitingOther : UserRelationStatus::None;
}

void PlayerFriendsPm::addOrApproveFriend(
    double userId, Function<void(Ref<AddOrApproveFriendResponse>)> callback, Function<void()> onFailure)
{
    // One server call both sends a request and accepts one. If the answer says that the two are
    // friends, the user joins the list. With any other status the request counts as sent, and its
    // user id is listed once.
    auto onAnswer = [this, userId](Ref<AddOrApproveFriendResponse> answer) {
        if (answer->userRelationStatus == UserRelationStatus::Friends)
            addFriendToList(answer->user);
        else if (!hasOutgoingFriendRequest(userId))
            _outgoingFriendRequestUserIds->push(userId);
    };
    auto call = make<OrvixRPC>("userFacade", "addOrApproveFriend", make<AddOrApproveFriendRequest>(userId),
        OrvixRPC::Callback{this, onAnswer});
    if (callback)
        call->addCallback(callback);
    alsoOnFailure(call, onFailure)->call();
}

void PlayerFriendsPm::removeFriend(double userId)
{
    make<OrvixRPC>("userFacade", "removeFriendRelation", make<RemoveFriendRelationRequest>(userId))->call();
}

void PlayerFriendsPm::addFriendToList(Ref<BasicUser> user)
{
    if (!user)
        return;
    // The new object replaces the known one, so a user isn't listed twice. The Facebook flag is
    // taken from the known entry, whatever the new object says.
    if (auto known = getFriendUserById(user->id)) {
        user->facebookFriend = known->facebookFriend;
        _friends->remove(known);
    }
    // A friendship settles the requests in both directions.
    removeFriendRequestsById(user->id);
    _friends->push(user);
}

// ---- Requests ----

void PlayerFriendsPm::setFriendRequests(Ref<Requests> requests)
{
    for (auto& request : presentIn(requests)) {
        // Any status other than WaitingMe counts as a sent request, of which only the user id is
        // kept. Requests are appended without looking for ones that are already listed.
        if (request->userRelationStatus == UserRelationStatus::WaitingMe)
            _incomingFriendRequests->push(request);
        else
            _outgoingFriendRequestUserIds->push(request->userId);
    }
}

Ref<FriendRequest> PlayerFriendsPm::getIncomingFriendRequestByUserId(double userId) const
{
    return firstIn(_incomingFriendRequests, [&](const FriendRequest& request) { return request.userId == userId; });
}

void PlayerFriendsPm::removeFriendRequestsById(double userId)
{
    std::erase_if(_incomingFriendRequests->items(), [&](auto& request) { return request->userId == userId; });
    std::erase(_outgoingFriendRequestUserIds->items(), userId);
}

Ref<List<Ref<InboxMessage>>> PlayerFriendsPm::incomingFriendRequestsAsInboxMessages() const
{
    auto messages = make<List<Ref<InboxMessage>>>();
    for (auto request : _incomingFriendRequests) {
        auto message = make<FriendRequestInboxMessage>();
        message->id = request->id;
        message->dateSent = request->requestTime;
        message->requesterId = request->userId;
        // A missing first or last name becomes empty text, and the space between them stays.
        message->requesterName = Text(request->firstName.orEmpty()) + " " + Text(request->lastName.orEmpty());
        message->profileImageUrl = request->profileImageUrl;
        messages->push(message);
    }
    return messages;
}

void PlayerFriendsPm::registerToDataPolling()
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_300_Seconds, this);
}

Ref<BaseOrvixRPCObject> PlayerFriendsPm::createDataPollingRequest()
{
    // The time comes from the last answer that had new requests, or is 0 after clear().
    return make<IncomingFriendRequestsRefreshRequest>(lastIncomingFriendRequestTime);
}

void PlayerFriendsPm::onInboxRefreshResponse(Ref<IncomingFriendRequestsRefreshResponse> response)
{
    if (!response->hasNewRequests)
        return;
    // The answer replaces the whole list of received requests, so it isn't merged with the old
    // one. The inbox then gets messages for all of them, not only for the new ones.
    _incomingFriendRequests = make<Requests>(presentIn(response->friendRequests));
    lastIncomingFriendRequestTime = response->lastIncomingFriendRequestTime;
    InboxPm::instance->updateMessages(incomingFriendRequestsAsInboxMessages());
}
