#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class DataPollingSchedulerId;
class FriendMatchInvitationInfo;
class GameNotificationMessage_FriendMatchInvitation;
class GetOpenMatchInvitationIdsResponse;
class GetOpenMatchInvitationsResponse;
class MatchRequestFailedMessage;
class PushNotificationMessage;

// Finds the matches to which others have invited the player, in the login, in push messages and by polling. It offers
// them as notifications, the newest first.
class FriendMatchInvitationPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<FriendMatchInvitationPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    // ---- Notifications. While they are disabled, invitations wait ----
    void enableNotifications();
    void disableNotifications() { _notificationEnabled = false; }
    // Rejects the invitation that was offered last, unless the player has answered it.
    void rejectLastInvitation();
    // Finds a waiting invitation with the same opponent and the same room as `invitation`, removes it so that it won't
    // be offered, and returns it. Returns null if there is none.
    Ref<FriendMatchInvitationInfo> findAndRemoveNotification(Ref<FriendMatchInvitationInfo> invitation);
    // Dispatched before new invitations are offered.
    PROPERTY Ref<Signal<>> newInvitationsArrived() const { return _newInvitationsArrived; }
    // Allows the invitation to be offered again some time later, if it is still open. Called when the player has left
    // its popup.
    void markInvitationAsWatched(double matchInvitationId);

    // ---- Polling: every minute, or every 3 seconds while a rematch is likely ----
    void increaseMatchInvitationFrequency();
    void resetMatchInvitationFrequency();
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;

    HANDLES void onGetOpenMatchInvitationIdsResponse(Ref<GetOpenMatchInvitationIdsResponse> response);
    HANDLES void onGetOpenMatchInvitationResponse(Ref<GetOpenMatchInvitationsResponse> response);
    HANDLES void onRequestFailed(Ref<MatchRequestFailedMessage> message);

private:
    void onFirstLobby();
    void onPushMessage(Ref<PushNotificationMessage> message);
    void switchSchedule(Ref<DataPollingSchedulerId> target);
    void fetchNew(Ref<List<double>> ids);
    void offerNext();
    void onAnswered(Ref<GameNotificationMessage_FriendMatchInvitation> notification);
    void onRejected(double matchInvitationId);
    void forget(double matchInvitationId) { _knownIds->remove(matchInvitationId); }

    INJECT Function<void(Ref<Object>)> dispatcher;
    // The ids of invitations that have been requested from the server, or rejected.
    const Ref<List<double>> _knownIds = make<List<double>>();
    // Invitations that haven't been offered yet.
    Ref<List<Ref<FriendMatchInvitationInfo>>> _matchInvitations;
    const Ref<Signal<>> _newInvitationsArrived = make<Signal<>>();
    bool _notificationEnabled = true;
    const Ref<List<double>> _preAppInitializationInvitationIds = make<List<double>>();
    Ref<DataPollingSchedulerId> _schedulerId;
    // The time at which frequent polling has started, or -1.
    int _frequentRequestStartTime = -1;
    Ref<GameNotificationMessage_FriendMatchInvitation> _lastInvitation;
};
