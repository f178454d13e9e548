#pragma once

#include "runtime/Runtime.h"

class FriendMatchInvitationInfo;
class MatchInvitation;
class MatchInvitationInfo;
class MatchInvitationPopup;
class MatchInvitationRequest;

// Invites other players to matches, which are contests between two players. It opens the popup for that, and sends its
// requests to the server.
class MatchInvitationPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<MatchInvitationPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    // ---- The popup ----
    virtual void openRandomMatchInvitationPopup();
    // Closes the invitation popup that was opened last, and opens a new one.
    void openFriendMatchInvitationPopup(Ref<FriendMatchInvitationInfo> invitation, bool rematch, bool forced);
    void openMatchInvitationPopup(
        Ref<FriendMatchInvitationInfo> invitation, Ref<MatchInvitationInfo> matchInvitationInfo);
    Ref<MatchInvitationPopup> openedMatchInvitationPopup;

    // ---- The server ----
    void inviteMatch(Ref<MatchInvitationRequest> request);
    void watchMatchInvitationStatus(double matchInvitationId, double betAmount);
    // Cancels an invitation to a random opponent.
    void cancelMatchInvitation(double matchInvitationId);
    // Cancels an invitation between friends.
    void unwatchMatchInvitation(double matchInvitationId);
    // Cancels the invitation that the player has requested, as soon as the answer to the request contains its id.
    void withdrawOnceAnswered(Ref<MatchInvitationRequest> request);
    void rejectMatchInvitation(double matchInvitationId);

    // Dispatched with every answer of the server about an invitation. The popup that continues with an approved match
    // must call markApprovalAsTaken().
    PROPERTY Ref<Signal<Ref<MatchInvitation>>> invitationResponse() const { return _invitationResponse; }
    void markApprovalAsTaken(double matchInvitationId) { _takenApprovalId = matchInvitationId; }
    HANDLES void onMatchInvitationResponse(Ref<MatchInvitation> invitation);

    // matchStarting() is dispatched when a match is about to start, and matchInvitationRejected() when an invitation
    // was rejected. They are the same signals as in MatchSignals.
    PROPERTY Ref<Signal<Ref<Object>>> matchStarting() const;
    PROPERTY Ref<Signal<double>> matchInvitationRejected() const;

private:
    INJECT Function<void(Ref<Object>)> dispatcher;
    std::vector<Ref<Object>> _withdrawn;
    Ref<Signal<Ref<MatchInvitation>>> _invitationResponse;
    double _takenApprovalId = -1;
};
