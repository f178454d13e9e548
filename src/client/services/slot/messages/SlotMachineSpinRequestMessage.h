#pragma once

#include "data/app/CommandRequestMessage.h"
#include "data/slot/SpinRequestExtraData.h"

class BetLeaderboardRequest;

// Dispatched by the slot machine's model to request a spin.
class SlotMachineSpinRequestMessage : public CommandRequestMessage {
    CLASS()
public:
    SlotMachineSpinRequestMessage(double userId, double roomId, double totalBet, double tournamentId,
        double raraJackpotId, int levelNumberBeforeSpin, Ref<List<double>> fireJackpotIds,
        Ref<BetLeaderboardRequest> betLeaderboardRequest)
        : userId(userId), roomId(roomId), totalBet(totalBet), tournamentId(tournamentId), raraJackpotId(raraJackpotId),
          levelNumberBeforeSpin(levelNumberBeforeSpin), fireJackpotIds(fireJackpotIds),
          betLeaderboardRequest(betLeaderboardRequest)
    {
    }

    void addRequestExtraData(Ref<SpinRequestExtraData> data) { requestExtraDataList->push(data); }

    double userId, roomId, totalBet;
    // The ids of the tournament and of the rara jackpot (for which players collect stars) in which the spin takes part.
    // -1 without a tournament, and 0 without a jackpot.
    double tournamentId, raraJackpotId;
    const int levelNumberBeforeSpin;
    const Ref<List<double>> fireJackpotIds;
    const Ref<BetLeaderboardRequest> betLeaderboardRequest;
    const Ref<List<Ref<SpinRequestExtraData>>> requestExtraDataList = make<List<Ref<SpinRequestExtraData>>>();
};
