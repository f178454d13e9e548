#pragma once

#include "runtime/Runtime.h"

class FriendMatchInvitationInfo;
class MatchInvitation;
class MatchInvitationInfo;
class MatchInvitationPopup;
class MatchInvitationRequest;

// Invites others to matches: it opens the popup for that, and stands between it and the server.
class MatchInvitationPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<MatchInvitationPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy();

    // ---- The popup ----
    virtual void openRandomMatchInvitationPopup();
    // In place of the one that was opened last.
    void openFriendMatchInvitationPopup(Ref<FriendMatchInvitationInfo> invitation, bool rematch, bool forced);
    void openMatchInvitationPopup(
        Ref<FriendMatchInvitationInfo> invitation, Ref<MatchInvitationInfo> matchInvitationInfo);
    Ref<MatchInvitationPopup> openedMatchInvitationPopup;

    // ---- The server ----
    void inviteMatch(Ref<MatchInvitationRequest> request);
    void watchMatchInvitationStatus(double matchInvitationId, double betAmount);
    // One for a random opponent.
    void cancelMatchInvitation(double matchInvitationId);
    // One between friends.
    void unwatchMatchInvitation(double matchInvitationId);
    // Does one of these two, as soon as the answer tells the invitation's id.
    void withdrawOnceAnswered(Ref<MatchInvitationRequest> request);
    void rejectMatchInvitation(double matchInvitationId);

    // With every answer to these. The popup that goes on to an approved match says so.
    PROPERTY Ref<Signal<Ref<MatchInvitation>>> invitationResponse() const { return _invitationResponse; }
    void markApprovalAsTaken(double matchInvitationId) { _takenApprovalId = matchInvitationId; }
    HANDLES void onMatchInvitationResponse(Ref<MatchInvitation> invitation);

    // Those of MatchSignals.
    PROPERTY Ref<Signal<Ref<Object>>> matchStarting() const;
    PROPERTY Ref<Signal<double>> matchInvitationRejected() const;

private:
    INJECT Function<void(Ref<Object>)> dispatcher;
    std::vector<Ref<Object>> _withdrawn;
    Ref<Signal<Ref<MatchInvitation>>> _invitationResponse;
    double _takenApprovalId = -1;
};
