#pragma once

#include "runtime/Runtime.h"

class BaseOrvixRPCObject;
class CancelMatchInvitationRequest;
class GetActiveMatchesRequest;
class GetOpenMatchInvitationsRequest;
class MatchAcknowledgementRequest;
class MatchDataRequest;
class MatchInvitationRequest;
class RejectMatchInvitationRequest;
class UnwatchMatchInvitationRequest;
class WatchMatchInvitationStatusRequest;

// Reports that a request about a match, which was sent in the background, got no answer. The player isn't told. The
// class that has sent the request tries again.
class MatchRequestFailedMessage : public Object {
    CLASS()
public:
    explicit MatchRequestFailedMessage(Ref<Object> request) : request(request) {}

    const Ref<Object> request;
};

// Sends requests about matches to the server, and dispatches the answers as messages.
class MatchCommand : public Object {
    CLASS()
public:
    HANDLES void inviteMatch(Ref<MatchInvitationRequest> request);
    HANDLES void watchMatchInvitation(Ref<WatchMatchInvitationStatusRequest> request);
    HANDLES void cancelMatchInvitation(Ref<CancelMatchInvitationRequest> request);
    HANDLES void unwatchMatchInvitation(Ref<UnwatchMatchInvitationRequest> request);
    HANDLES void getMatchData(Ref<MatchDataRequest> request);
    HANDLES void acknowledgeMatchEnded(Ref<MatchAcknowledgementRequest> request);
    HANDLES void getUserActiveMatches(Ref<GetActiveMatchesRequest> request);
    HANDLES void getOpenMatchInvitations(Ref<GetOpenMatchInvitationsRequest> request);
    HANDLES void rejectMatchInvitation(Ref<RejectMatchInvitationRequest> request);

private:
    template <class Answer> void ask(Text method, Ref<BaseOrvixRPCObject> request, bool inBackground = false);

    INJECT Function<void(Ref<Object>)> dispatcher;
};
