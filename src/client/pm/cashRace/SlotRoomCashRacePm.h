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

// The cash races of a slot room, and the player's game in each of them. In a cash race, groups of players collect
// points with their spins and share a prize pool. The answers to spins contain the games. Between two spins, the server
// is polled for them each time the views ask for it.
class SlotRoomCashRacePm : public Object, public virtual IocBean {
    CLASS()
public:
    static constexpr const char* FACADE = "cashRaceFacade";
    // The shared instance, or null if the player isn't in a slot room.
    static inline Ref<SlotRoomCashRacePm> instance;

    // The time between two polls of the games, and between two polls of the winners' likes, in milliseconds.
    int gameDataPollingInterval = 3000, winnerLikePollingInterval = 3000;
    bool useColorInView = true;

    void iocInit() override;
    void iocDestroy() override;
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    void onSpinResponse(Ref<SpinResponse> spinResponse);

    // Returns whether the room has a list of races, even if the list is empty.
    bool isActive() const { return bool(_definitions); }
    // The races of the room, or null if isActive() is false.
    PROPERTY Ref<List<Ref<CashRaceDefinition>>> gameDefinitions() const { return _definitions; }
    // Returns the player's game in the cash race with this definition, or null if there is none.
    Ref<CashRaceGameData> getGameDataByDefinition(double cashRaceDefinitionId) const;

    // Schedules the next poll of the games. It replaces a poll that is still waiting.
    void scheduleNextDataPolling();
    PROPERTY Ref<Signal<>> pollDataArrived() const { return _pollDataArrived; }
    // Lets testers reverse the ranks in all games.
    void hookFlipLocation();

    // Removes the player's game from the room for good, and adds the next one if the response contains it. Called when
    // the player has seen the end of a game.
    void onViewFullyAckedGame(Ref<CashRaceGameAckResponse> response);
    // Dispatched with the id of the race's definition when the player has seen the end of a game.
    PROPERTY Ref<Signal<double>> gameDefinitionFullyAcked() const { return _fullyAcked; }

    // Polls for half a minute how many likes the winners of this game get.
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
    // The player's games by the id of their definition.
    const Ref<Map<double, Ref<CashRaceGameData>>> _games = make<Map<double, Ref<CashRaceGameData>>>();
    const Ref<List<double>> _completedGameIds = make<List<double>>();
    // The likes that the winners of each game have received, by the id of the game.
    const Ref<Map<double, Ref<CashRaceWinnerLikes>>> _likes = make<Map<double, Ref<CashRaceWinnerLikes>>>();
    Ref<TimeoutInfo> _dataPoll, _likesPoll;

    const Ref<Signal<>> _pollDataArrived = make<Signal<>>();
    const Ref<Signal<double>> _fullyAcked = make<Signal<double>>();
    const Ref<Signal<Ref<CashRaceWinnerLikes>>> _winnerLikeArrived = make<Signal<Ref<CashRaceWinnerLikes>>>();
};
