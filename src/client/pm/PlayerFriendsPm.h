#pragma once

#include "data/user/User.h"
#include "ui/polling/IPollingDataRequestProvider.h"

class AddOrApproveFriendResponse;
class FriendRequest;
class ITask;
class InboxMessage;
class IncomingFriendRequestsRefreshResponse;
class LoadUserFriendsTask;

// The player's friends in the game and on Facebook, and the friend requests that the player has sent and received.
// InboxPm sets everything again at each login.
class PlayerFriendsPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    using Users = List<Ref<BasicUser>>;
    using Requests = List<Ref<FriendRequest>>;

    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<PlayerFriendsPm> instance;

    // ---- Loading ----
    // Loads the friends if necessary, and then calls the function. If they can't be loaded, there are no friends, and
    // the next call tries again.
    void init(Function<void()> callOnInit = nullptr);
    Ref<ITask> getInitTask();
    PROPERTY bool initialized() const { return _initialized; }
    // Removes all friends and requests. If somebody is waiting for the friends, they are loaded again.
    void clear();

    // ---- Friends ----
    // All friends of the player. This is the list itself, not a copy.
    PROPERTY Ref<Users> friends() const { return _friends; }
    // The friends who play the game, without those who are only known to Facebook. This is a new list.
    PROPERTY Ref<Users> friendsWithUserId() const;
    Ref<BasicUser> getFriendUserById(double userId) const;
    bool isFriend(double userId) const { return bool(getFriendUserById(userId)); }
    bool isFacebookFriend(double userId) const;
    Ref<UserRelationStatus> getFriendRelationStatus(double userId) const;

    void addOrApproveFriend(double userId, Function<void(Ref<AddOrApproveFriendResponse>)> callback = nullptr,
        Function<void()> onFailure = nullptr);
    // Ends a friendship or refuses a request. This only tells the server, and doesn't change the lists here.
    void removeFriend(double userId);
    void addFriendToList(Ref<BasicUser> user);

    // ---- Requests ----
    // Adds the friend requests to `incomingFriendRequests` and `outgoingFriendRequestUserIds`.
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
