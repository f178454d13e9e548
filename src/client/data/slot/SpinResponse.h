#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "runtime/MessageForAll.h"

class AceTournamentData;
class BetLeaderboard;
class CashBackData;
class FireJackpotSpinData;
class LingoJackpotData;
class PiggyBankSpinData;
class PlayerJourneyActivityData;
class RaraJackpotData;
class RoomState;
class SlotLeaderboardData;
class SpinProperties;
class TournamentData;

// The server's response to a spin, with the new state of the room and of each feature. Any part can be missing.
class SpinResponse : public BaseOrvixRPCObject, public virtual MessageForAll {
    CLASS()
public:
    // The new properties for the movement of the reels. If the list is set, it replaces all spin properties of the
    // room.
    RECEIVED Ref<List<Ref<SpinProperties>>> spinPropertiesList;
    RECEIVED Ref<RoomState> roomState;
    RECEIVED Ref<TournamentData> tournamentData;
    RECEIVED Ref<SlotLeaderboardData> slotLeaderboardData;
    RECEIVED Ref<List<Ref<BetLeaderboard>>> betLeaderboards;
    // The results of the following spins, which don't need another request.
    RECEIVED Ref<List<Ref<RoomState>>> roomStates;
    RECEIVED Ref<RaraJackpotData> raraJackpotData;
    RECEIVED Ref<List<Ref<LingoJackpotData>>> lingoJackpots;
    RECEIVED Ref<FireJackpotSpinData> fireJackpotSpinData;
    RECEIVED Ref<List<Ref<PlayerJourneyActivityData>>> playerJourneyActivities;
    RECEIVED Ref<List<Ref<PiggyBankSpinData>>> piggyBanks;
    RECEIVED Ref<AceTournamentData> aceTournament;
    RECEIVED Ref<List<Ref<CashBackData>>> cashBacks;

    bool hasMultipleResults() const { return roomStates && !roomStates->isEmpty(); }
    // Removes the first state from `roomStates` and makes it the current one.
    void moveNextResult() { roomState = roomStates->shift(); }
    PROPERTY Value clubsGameData() { return getAppendixValue("clubsGameData"); }
};
