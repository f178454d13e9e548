#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class DataPollingSchedulerId;
class FriendMatchInvitationInfo;
class GameNotificationMessage_FriendMatchInvitation;
class GetOpenMatchInvitationIdsResponse;
class GetOpenMatchInvitationsResponse;
class MatchRequestFailedMessage;
class PushNotificationMessage;

// Finds the matches to which others have invited the player, in the login, in push messages and by polling, and offers
// them as notifications, the newest first.
class FriendMatchInvitationPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<FriendMatchInvitationPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy();

    // ---- Offers; while they are off, invitations wait ----
    void enableNotifications();
    void disableNotifications() { _notificationEnabled = false; }
    // The one that was offered last, unless the player has answered it.
    void rejectLastInvitation();
    // Takes a waiting one of the same opponent and room, which then is not offered; null when there is none.
    Ref<FriendMatchInvitationInfo> findAndRemoveNotification(Ref<FriendMatchInvitationInfo> invitation);
    // Before any of them is offered.
    PROPERTY Ref<Signal<>> newInvitationsArrived() const { return _newInvitationsArrived; }
    // If it is still open when the player has left its popup, it is offered again.
    void markInvitationAsWatched(double matchInvitationId);

    // ---- Polling: each minute, and every 3 seconds while a rematch is likely ----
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
    // Fetched or rejected.
    const Ref<List<double>> _knownIds = make<List<double>>();
    // Not offered yet.
    Ref<List<Ref<FriendMatchInvitationInfo>>> _matchInvitations;
    const Ref<Signal<>> _newInvitationsArrived = make<Signal<>>();
    bool _notificationEnabled = true;
    const Ref<List<double>> _preAppInitializationInvitationIds = make<List<double>>();
    Ref<DataPollingSchedulerId> _schedulerId;
    // -1 while polls are not frequent.
    int _frequentRequestStartTime = -1;
    Ref<GameNotificationMessage_FriendMatchInvitation> _lastInvitation;
};
