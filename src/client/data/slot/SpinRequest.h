#pragma once

#include "data/slot/SpinRequestExtraData.h"

class BetLeaderboardRequest;
class DemoHook;

class SpinRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit SpinRequest(double roomId = 0, double totalBet = 0, double tournamentId = 0,
        Ref<List<Ref<SpinRequestExtraData>>> requestExtraDatas = nullptr, Ref<DemoHook> demoHook = nullptr,
        bool vipRoom = false, double raraJackpotId = 0, Ref<List<double>> fireJackpotIds = nullptr,
        Ref<BetLeaderboardRequest> betLeaderboardRequest = nullptr);

    SENT double roomId, totalBet;
    // The tournament and the rara jackpot in which the spin takes part. The ids are -1 without a tournament, and 0
    // without a jackpot.
    SENT double tournamentId, raraJackpotId;
    SENT Ref<List<double>> fireJackpotIds;
    SENT bool vipRoom;
    SENT Ref<List<Ref<SpinRequestExtraData>>> requestExtraDatas;
    SENT Ref<DemoHook> demoHook;
    SENT Ref<BetLeaderboardRequest> betLeaderboardRequest;

    // Dispatched for each request before it is sent, so that listeners can add values. A restart removes the listeners.
    PROPERTY static Ref<Signal<Ref<JSONObject>>> RequestDecoration();

    Ref<JSONObject> toJSONObject() override;
};
