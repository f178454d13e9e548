#pragma once

#include "data/app/CommandRequestMessage.h"
#include "data/slot/SpinResultFeature.h"

// A row of a rara jackpot's leaderboard.
class RaraJackpotPlayer : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text fullName, profileImageUrl;
    RECEIVED int rank = 0;
    // In stars: all, and those gained lately.
    RECEIVED double score = 0, scoreDelta = 0;
    RECEIVED double winAmount = 0;

    PROPERTY bool isAppUser() const;
};

// A jackpot that all players of some rooms fill with stars. When it is full, the server shares its pool out.
class RaraJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, levelDefinitionId = 0;
    // From first place down.
    RECEIVED Ref<List<Ref<RaraJackpotPlayer>>> players;
    RECEIVED int playerCount = 0;
    RECEIVED double startTime = 0, prizePool = 0, targetScore = 0, currentScore = 0, closeTime = 0;
    RECEIVED Text roomPakUrl, infoPopupPakUrl, endPopupPakUrl;

    PROPERTY bool started() const;
    PROPERTY bool ended() const { return currentScore >= targetScore; }
    PROPERTY bool gameIsActive() const { return started() && !ended(); }
    // Only then are the prizes known.
    PROPERTY bool closed() const { return closeTime > 0; }

    // Null for who has no row.
    PROPERTY Ref<RaraJackpotPlayer> appUser();
    Ref<RaraJackpotPlayer> getPlayer(double userId) const;

private:
    Ref<RaraJackpotPlayer> _appUser;
};

// A rara jackpot as the lobby knows it.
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

// The stars of a spin: a number for each of its cells.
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
    // Whose end the player has not seen yet.
    RECEIVED Ref<List<Ref<RaraJackpotData>>> endedJackpots;
};

// ---- Polls ----

class RaraJackpotDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // The id 0 asks for the one that the room has now.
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
    // The one that was asked about, which the player may have left since; NaN when it is not known.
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

// ---- The end has been seen ----

class EndedRaraJackpotAcknowledgeRequest : public CommandRequestMessage {
    CLASS()
public:
    explicit EndedRaraJackpotAcknowledgeRequest(double raraJackpotId = 0) : raraJackpotId(raraJackpotId) {}

    SENT double raraJackpotId;
};
