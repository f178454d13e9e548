#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class AceTournamentLogin;
class BetLeaderboardLogin;
class BetLineGroup;
class FireJackpot;
class LingoJackpotRoomLoginData;
class MatchSuggestion;
class PayTable;
class PlayerJourneyActivityData;
class Property;
class RaraJackpotData;
class ReelStripes;
class ReelsSnapshotSize;
class RoomState;
class SlotLeaderboardData;
class SlotMachineDemoHook;
class SpinProperties;
class WinScales;
class XpPromotion;

// The state of a room when the player enters it.
class RoomLoginResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double requestTime = 0;
    RECEIVED Ref<List<Ref<PlayerJourneyActivityData>>> playerJourneyActivities;
    // Messages that testers see when the room opens.
    RECEIVED Ref<List<Text>> validationErrors;

    // The time at which the player has asked to enter the room, copied from the request.
    double startTime = NaN;
};

// Base class for additional data that some slot machines need when the player enters the room.
class RoomLoginResponseExtraData : public BaseOrvixRPCObject {
    CLASS()
};

// The state of a slot room when the player enters it. In addition to the fields, it can carry the values
// "buddyGameData", "cashRaces" and "challengeDataList" for single features.
class SlotRoomLoginResponse : public RoomLoginResponse {
    CLASS()
public:
    RECEIVED Ref<RoomState> roomState;
    RECEIVED Text spinMethod;
    RECEIVED Ref<List<Ref<PayTable>>> payTables;
    RECEIVED Ref<List<Ref<BetLineGroup>>> betLineGroups;
    RECEIVED Ref<List<Ref<ReelsSnapshotSize>>> reelsSnapshotSizes;
    RECEIVED Ref<List<Ref<SlotMachineDemoHook>>> slotMachineDemoHooks;
    RECEIVED Ref<List<Ref<ReelStripes>>> reelStripes;
    RECEIVED Ref<RoomLoginResponseExtraData> roomLoginExtraData;
    RECEIVED Ref<XpPromotion> xpPromotion;
    RECEIVED bool collectStatistics = false;
    RECEIVED Text correlationId;
    RECEIVED Ref<MatchSuggestion> matchSuggestion;
    RECEIVED Ref<SlotLeaderboardData> slotLeaderboardData;
    RECEIVED Ref<RaraJackpotData> raraJackpotData;
    RECEIVED Ref<List<Ref<BetLeaderboardLogin>>> betLeaderboards;
    RECEIVED Ref<List<Ref<LingoJackpotRoomLoginData>>> lingoJackpots;
    RECEIVED Ref<List<Ref<FireJackpot>>> fireJackpots;
    RECEIVED Ref<AceTournamentLogin> aceTournamentLoginData;
    RECEIVED Ref<WinScales> winScales;
    RECEIVED Ref<List<Ref<SpinProperties>>> spinPropertiesList;
    // The possible total bets in this room; null if it has the same ones as all other rooms.
    RECEIVED Ref<List<double>> totalBetList;
    RECEIVED bool maxBetByLevel = false;
    RECEIVED Ref<List<Ref<Property>>> properties;

    Text getProperty(Text key, Text defaultValue = nullptr) const;
};
