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

// The server's answer to a spin: the room as it stands afterwards, and what the spin did for each feature. Any part
// may be missing.
class SpinResponse : public BaseOrvixRPCObject, public virtual MessageForAll {
    CLASS()
public:
    // They replace all that the room has.
    RECEIVED Ref<List<Ref<SpinProperties>>> spinPropertiesList;
    RECEIVED Ref<RoomState> roomState;
    RECEIVED Ref<TournamentData> tournamentData;
    RECEIVED Ref<SlotLeaderboardData> slotLeaderboardData;
    RECEIVED Ref<List<Ref<BetLeaderboard>>> betLeaderboards;
    // The results of the next spins, for which the server is not asked again.
    RECEIVED Ref<List<Ref<RoomState>>> roomStates;
    RECEIVED Ref<RaraJackpotData> raraJackpotData;
    RECEIVED Ref<List<Ref<LingoJackpotData>>> lingoJackpots;
    RECEIVED Ref<FireJackpotSpinData> fireJackpotSpinData;
    RECEIVED Ref<List<Ref<PlayerJourneyActivityData>>> playerJourneyActivities;
    RECEIVED Ref<List<Ref<PiggyBankSpinData>>> piggyBanks;
    RECEIVED Ref<AceTournamentData> aceTournament;
    RECEIVED Ref<List<Ref<CashBackData>>> cashBacks;

    bool hasMultipleResults() const;
    // The first of them becomes the room state.
    void moveNextResult();
    PROPERTY Value clubsGameData() { return getAppendixValue("clubsGameData"); }
};
