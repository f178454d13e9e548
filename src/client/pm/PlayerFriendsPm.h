#pragma once

#include "data/user/User.h"
#include "ui/polling/IPollingDataRequestProvider.h"

class AddOrApproveFriendResponse;
class FriendRequest;
class ITask;
class InboxMessage;
class IncomingFriendRequestsRefreshResponse;
class LoadUserFriendsTask;

// The player's friends, in the game and in the social network, and the requests between the player and others. The
// inbox sets it up anew at each login.
class PlayerFriendsPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    using Users = List<Ref<BasicUser>>;
    using Requests = List<Ref<FriendRequest>>;

    // Null outside the main context.
    static inline Ref<PlayerFriendsPm> instance;

    // ---- Loading ----
    // Calls when the friends are there, or could not be loaded: then there are none, and the next call tries again.
    void init(Function<void()> callOnInit = nullptr);
    Ref<ITask> getInitTask();
    PROPERTY bool initialized() const { return _initialized; }
    // Who waits for the friends gets those of a new load.
    void clear();

    // ---- Friends ----
    // The list itself.
    PROPERTY Ref<Users> friends() const { return _friends; }
    // A new list, without those whom only the social network knows.
    PROPERTY Ref<Users> friendsWithUserId() const;
    Ref<BasicUser> getFriendUserById(double userId) const;
    bool isFriend(double userId) const { return bool(getFriendUserById(userId)); }
    bool isFacebookFriend(double userId) const;
    Ref<UserRelationStatus> getFriendRelationStatus(double userId) const;

    void addOrApproveFriend(double userId, Function<void(Ref<AddOrApproveFriendResponse>)> callback = nullptr,
        Function<void()> onFailure = nullptr);
    // Also refuses a request. Only the server is told: the lists here stay.
    void removeFriend(double userId);
    void addFriendToList(Ref<BasicUser> user);

    // ---- Requests ----
    // Adds them to the two lists.
    PROPERTY void setFriendRequests(Ref<Requests> requests);
    PROPERTY Ref<Requests> incomingFriendRequests() const { return _incomingFriendRequests; }
    PROPERTY Ref<List<double>> outgoingFriendRequestUserIds() const { return _outgoingFriendRequestUserIds; }
    Ref<FriendRequest> getIncomingFriendRequestByUserId(double userId) const;
    bool hasOutgoingFriendRequest(double userId) const { return _outgoingFriendRequestUserIds->contains(userId); }
    void removeFriendRequestsById(double userId);
    Ref<List<Ref<InboxMessage>>> incomingFriendRequestsAsInboxMessages() const;
    double lastIncomingFriendRequestTime = 0;

    void registerToDataPolling();
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onInboxRefreshResponse(Ref<IncomingFriendRequestsRefreshResponse> response);

private:
    ON_INIT void initByContext() { instance = this; }
    ON_DESTROY void destroyByContext();

    void load();
    void dropLoad();
    void onLoadUserFriendsCompleted();
    void onLoadUserFriendsError(Text failureText);
    void releaseWaiters();
    void onConnectionStateChanged();

    Ref<Users> _friends = make<Users>();
    Ref<Requests> _incomingFriendRequests = make<Requests>();
    Ref<List<double>> _outgoingFriendRequestUserIds = make<List<double>>();
    bool _initialized = false;
    bool _loadedWithConnection = false;
    Ref<LoadUserFriendsTask> _loadUserFriendsTask;
    Ref<Signal<>> _initCompleted = make<Signal<>>();
};
