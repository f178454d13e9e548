#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MatchData;

class MatchDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit MatchDataRequest(double matchId = 0, Text requester = "") : matchId(matchId), requester(requester) {}

    SENT double matchId;
    // The model that asks, and knows its answer by this.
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

// The player has seen how the match ended.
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
    // A finished one is among them until it is acknowledged.
    RECEIVED Ref<List<Ref<MatchData>>> activeMatches;
};
