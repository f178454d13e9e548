#pragma once

#include "data/app/CommandRequestMessage.h"
#include "data/slot/SpinResultFeature.h"

// A player in the list of a rara jackpot, for which players collect stars.
class RaraJackpotPlayer : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text fullName, profileImageUrl;
    RECEIVED int rank = 0;
    // The number of stars, and how many of them are new.
    RECEIVED double score = 0, scoreDelta = 0;
    RECEIVED double winAmount = 0;

    PROPERTY bool isAppUser() const;
};

// A jackpot for which all players in some rooms collect stars. When there are enough of them, the server distributes
// the prize pool.
class RaraJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, levelDefinitionId = 0;
    // The players with their results, in the order of their ranks.
    RECEIVED Ref<List<Ref<RaraJackpotPlayer>>> players;
    RECEIVED int playerCount = 0;
    RECEIVED double startTime = 0, prizePool = 0, targetScore = 0, currentScore = 0, closeTime = 0;
    RECEIVED Text roomPakUrl, infoPopupPakUrl, endPopupPakUrl;

    PROPERTY bool started() const;
    PROPERTY bool ended() const { return currentScore >= targetScore; }
    PROPERTY bool gameIsActive() const { return started() && !ended(); }
    // Whether the server has worked out the prizes.
    PROPERTY bool closed() const { return closeTime > 0; }

    // The current player's entry in the list. Null if the list doesn't contain the player.
    PROPERTY Ref<RaraJackpotPlayer> appUser();
    Ref<RaraJackpotPlayer> getPlayer(double userId) const;

private:
    Ref<RaraJackpotPlayer> _appUser;
};

// The data about a rara jackpot for the lobby.
class RaraJackpotDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, lastKnownPrizePool = -1;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED Text lobbyPakUrl;
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED Text programName;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// The number of stars at each position of the reels.
class RaraJackpotSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED Ref<List<int>> raraValues;

    Ref<SpinResultFeatureType> getType() const override { return SpinResultFeatureType::RaraJackpot; }
};

class AppLoginRaraJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<RaraJackpotDefinition>>> jackpotDefinitions;
    // The jackpots that have ended but whose results the player has not seen yet.
    RECEIVED Ref<List<Ref<RaraJackpotData>>> endedJackpots;
};

// ---- Requests and responses ----

class RaraJackpotDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // Asks for the jackpot with this id or, if the id is 0, for the current jackpot of the room.
    explicit RaraJackpotDataRequest(double roomId = 0, double raraJackpotId = 0)
        : roomId(roomId), raraJackpotId(raraJackpotId)
    {
    }

    SENT double roomId, raraJackpotId;
};

class RaraJackpotDataResponse : public BaseOrvixRPCObject, public virtual IRequestAware {
    CLASS()
public:
    RECEIVED Ref<RaraJackpotData> raraJackpotData;
    // The room in the request, which the player can have left in the meantime. NaN if it is not known.
    double roomId = NaN;

    void processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject) override;
};

class EndedRaraJackpotsDataRequest : public BaseOrvixRPCObject {
    CLASS()
};

class EndedRaraJackpotsDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<RaraJackpotData>>> jackpots = make<List<Ref<RaraJackpotData>>>();
};

class UserRaraJackpotsRequest : public BaseOrvixRPCObject {
    CLASS()
};

class UserRaraJackpotsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<RaraJackpotDefinition>>> jackpotDefinitions;
};

// ---- Confirmation that the player has seen the result ----

class EndedRaraJackpotAcknowledgeRequest : public CommandRequestMessage {
    CLASS()
public:
    explicit EndedRaraJackpotAcknowledgeRequest(double raraJackpotId = 0) : raraJackpotId(raraJackpotId) {}

    SENT double raraJackpotId;
};
