/*
 * Defines the messages for joining a tournament, reading its standings, acknowledging its end and
 * listing past tournaments. Requests carry SENT fields and responses carry RECEIVED ones; a field
 * without either mark, such as the source of a standings request, is kept by the client itself.
 * Two classes need more than their fields: the join response translates one status, and the
 * history record combines a flag with the clock.
 */
#pragma once

#include "data/tournaments/TournamentData.h"

// ---- Joining ----

class TournamentJoinStatus : public Enum {
    CLASS()
public:
    // The server has another name for RejectedInsufficientFunds.
    // JoinTournamentResponse::fromJSONObject() translates it, so renaming this constant doesn't
    // change what is read from the server.
    static Constant<TournamentJoinStatus> Success, RejectedInsufficientFunds, RejectedOther;
};

class JoinTournamentRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // All parameters have defaults, so the request can also be created without arguments. The
    // promotion code is then null.
    explicit JoinTournamentRequest(double tournamentDefinitionId = 0, Text promotionCode = nullptr, double roomId = 0)
        : tournamentDefinitionId(tournamentDefinitionId), promotionCode(promotionCode), roomId(roomId)
    {
    }
    SENT double tournamentDefinitionId;
    SENT Text promotionCode;
    SENT double roomId;
};

class JoinTournamentResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double tournamentDefinitionId = 0;
    // Null until a status has been read, so check it before use.
    RECEIVED Ref<TournamentJoinStatus> joinStatus;
    // The player's balance and score after joining.
    RECEIVED double balance = 0, score = 0;
    RECEIVED double tournamentId = 0, expiryTime = 0;
    RECEIVED bool completedTournament = false;

    // Extends the base's reading with the one status whose name differs between server and client.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// ---- The standings ----

class TournamentDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // These name the part of the application that asks. UNKNOWN_SOURCE is also the initial source
    // of a response.
    static constexpr const char* SLOT_LEADER_BOARD = "SLOT_LEADER_BOARD";
    static constexpr const char* POPUP_LEADER_BOARD = "POPUP_LEADER_BOARD";
    static constexpr const char* UNKNOWN_SOURCE = "UNKNOWN_SOURCE";

    // Without a source argument the request's source is null, not UNKNOWN_SOURCE, whereas a new
    // response starts with UNKNOWN_SOURCE.
    explicit TournamentDataRequest(double tournamentId = 0, Text source = nullptr, bool partialVersion = false)
        : tournamentId(tournamentId), partialVersion(partialVersion), source(source)
    {
    }
    SENT double tournamentId;
    SENT bool partialVersion;
    // The part of the application that asks for the tournament.
    Text source;
};

class TournamentDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<TournamentData> tournamentData;
    // The part of the application that has asked for the tournament. It stays unknown if the data was requested
    // regularly instead of for a certain view.
    Text source = TournamentDataRequest::UNKNOWN_SOURCE;
};

// ---- Tournaments that have ended ----

class EndedTournamentsDataRequest : public BaseOrvixRPCObject {
    CLASS()
};

class EndedTournamentsDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // Starts as an empty list instead of null, so a new response can be iterated at once. The list
    // in TournamentsHistory starts as null.
    RECEIVED Ref<List<Ref<TournamentData>>> tournaments = make<List<Ref<TournamentData>>>();
};

class EndedTournamentAcknowledgeRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit EndedTournamentAcknowledgeRequest(double tournamentId = 0) : tournamentId(tournamentId) {}
    // Identifies the ended tournament that is acknowledged. The response has a field of the same
    // name.
    SENT double tournamentId;
};

class EndedTournamentAcknowledgeResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // Both stay 0 if the server doesn't send them, so a balance of 0 doesn't prove that one was
    // received.
    RECEIVED double tournamentId = 0, userBalance = 0;
};

class TournamentHistoryRecord : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double tournamentId = 0, roomId = 0;
    RECEIVED Text templateProgramName;
    // expiryTime is compared with GameClock::availableNow(), so it must use the same time scale as
    // that clock.
    RECEIVED double startTime = 0, expiryTime = 0;
    RECEIVED int rank = 0;
    RECEIVED double winAmount = 0;
    RECEIVED bool userCompletedTournament = false;

    // Use this instead of the flag alone. The result can change from false to true without a new
    // message, because it depends on the current time.
    bool isTournamentEnded() const;

private:
    // Private, so that callers go through isTournamentEnded(), which also checks the expiry time.
    // The underscore makes the name differ from the key, which is therefore given explicitly.
    RECEIVED_AS("tournamentEnded") bool _tournamentEnded = false;
};

class TournamentsHistoryRequest : public BaseOrvixRPCObject {
    CLASS()
};

class TournamentsHistory : public BaseOrvixRPCObject {
    CLASS()
public:
    // Null until a list has been received.
    RECEIVED Ref<List<Ref<TournamentHistoryRecord>>> historyRecords;
};
