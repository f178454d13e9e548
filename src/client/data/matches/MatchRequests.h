#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MatchData;

class MatchDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit MatchDataRequest(double matchId = 0, Text requester = "") : matchId(matchId), requester(requester) {}

    SENT double matchId;
    // Identifies the part of the application that asks, so that it can find its response.
    Text requester;
};

class MatchDataResponse : public BaseOrvixRPCObject, public virtual IRequestAware {
    CLASS()
public:
    RECEIVED double matchId = 0;
    RECEIVED Ref<MatchData> matchData;
    Text requester;

    void processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject) override;
};

// Tells the server that the player has seen the result of a match.
class MatchAcknowledgementRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit MatchAcknowledgementRequest(double matchId = 0) : matchId(matchId) {}

    SENT double matchId;
};

class MatchAcknowledgementResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double matchId = 0, userBalance = 0;
};

class GetActiveMatchesRequest : public BaseOrvixRPCObject {
    CLASS()
};

class GetActiveMatchesResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The player's matches. They include finished ones until the player has seen their results.
    RECEIVED Ref<List<Ref<MatchData>>> activeMatches;
};
