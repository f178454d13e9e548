#pragma once

#include "gameBase/IocBean.h"
#include "ui/rooms/load/RemoteAsset.h"

class CashRaceDataRequest;
class CashRaceDefinition;
class CashRaceGameAckResponse;
class CashRaceGameData;
class CashRacePollGamesResponse;
class CashRaceWinnerLikes;
class CashRaceWinnerLikesResponse;
class JSONObject;
class RoomLoginResponse;
class SpinResponse;
class TimeoutInfo;

// The cash races of a slot room, and the player's game in each. Spins bring the games; between two spins they are
// polled, each time that the views ask for it.
class SlotRoomCashRacePm : public Object, public virtual IocBean {
    CLASS()
public:
    static constexpr const char* FACADE = "cashRaceFacade";
    // Null outside a slot room.
    static inline Ref<SlotRoomCashRacePm> instance;

    // Duration in milliseconds.
    int gameDataPollingInterval = 3000, winnerLikePollingInterval = 3000;
    bool useColorInView = true;

    void iocInit() override;
    void iocDestroy() override;
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    void onSpinResponse(Ref<SpinResponse> spinResponse);

    // Also for an empty list of races.
    bool isActive() const { return bool(_definitions); }
    // Null while it is not active.
    PROPERTY Ref<List<Ref<CashRaceDefinition>>> gameDefinitions() const { return _definitions; }
    // Null while the player is in no game of that race.
    Ref<CashRaceGameData> getGameDataByDefinition(double cashRaceDefinitionId) const;

    // One poll, in place of one that waits.
    void scheduleNextDataPolling();
    PROPERTY Ref<Signal<>> pollDataArrived() const { return _pollDataArrived; }
    // For testers: the server turns the ranks round.
    void hookFlipLocation();

    // That game never comes back.
    void onViewFullyAckedGame(Ref<CashRaceGameAckResponse> response);
    // With the id of the definition.
    PROPERTY Ref<Signal<double>> gameDefinitionFullyAcked() const { return _fullyAcked; }

    // Asks for half a minute what likes its winners get.
    void pollGameForLikes(Ref<CashRaceGameData> gameData);
    PROPERTY Ref<Signal<Ref<CashRaceWinnerLikes>>> winnerLikeArrived() const { return _winnerLikeArrived; }

private:
    void addRoomPaks(Ref<RemoteAssets> assets);
    void addLazyPaks(Ref<RemoteAssets> assets);
    void addReelDecorators();

    void updateGameDatas(Ref<List<Ref<CashRaceGameData>>> games);
    Ref<List<double>> currentGameIds() const;
    Ref<CashRaceDataRequest> createDataRequest() const;
    void decorateSpinRequest(Ref<JSONObject> request);

    void cancelDataPolling();
    void pollData();
    void onPollData(Ref<CashRacePollGamesResponse> response);
    void scheduleLikesPolling();
    void pollLikes();
    void onLikes(Ref<CashRaceWinnerLikesResponse> response);

    Ref<List<Ref<CashRaceDefinition>>> _definitions;
    // By the id of the definition.
    const Ref<Map<double, Ref<CashRaceGameData>>> _games = make<Map<double, Ref<CashRaceGameData>>>();
    const Ref<List<double>> _completedGameIds = make<List<double>>();
    // By the id of the game.
    const Ref<Map<double, Ref<CashRaceWinnerLikes>>> _likes = make<Map<double, Ref<CashRaceWinnerLikes>>>();
    Ref<TimeoutInfo> _dataPoll, _likesPoll;

    const Ref<Signal<>> _pollDataArrived = make<Signal<>>();
    const Ref<Signal<double>> _fullyAcked = make<Signal<double>>();
    const Ref<Signal<Ref<CashRaceWinnerLikes>>> _winnerLikeArrived = make<Signal<Ref<CashRaceWinnerLikes>>>();
};
