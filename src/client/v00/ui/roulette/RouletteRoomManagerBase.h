#pragma once

#include "v00/ui/common/RoomManagerBase.h"
#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/table/TablePopups.h"

class IGameRoomLayoutManager;
class IRouletteResultHandler;
class RouletteProcessedObject;
class RouletteRoomLoginResponse;
class RouletteRoomPm;

class RoulettePlayerKickedOutPopup : public TableKickedOutPopup {
    CLASS()
};

// What all roulette rooms do: they count the games, give up the seat when they are left, and tell when it is lost.
class RouletteRoomManagerBase : public RoomManagerBase, public virtual IRouletteRoomManager {
    CLASS()
public:
    RouletteRoomManagerBase();

    PROPERTY Ref<RouletteRoomSignals> signals() override { return _signals; }
    PROPERTY Ref<RoomSignalsBase> signalsBase() override;
    PROPERTY Ref<IRouletteMainStage> rouletteMainStage() override { return _mainStage; }
    Ref<RaraClip> getMainStageClip() override;
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;
    Text getRoomLogoutStatsString() override;

protected:
    void beforeLoadRoom(Ref<RoomLoginResponse> response) override;
    void addCommonAssets(Ref<RemoteAssets>) override {}
    void addDynamicContentAssets(Ref<RemoteAssets>) override {}
    PROPERTY bool lazyLoadingAllowed() override { return true; }
    void initializeRoomManagerPostLoad() override;
    virtual void initializeRoom() = 0;
    void onRoomDestroyed() override;

    INJECT Ref<RouletteRoomPm> roomPm;
    INJECT_ID("rouletteResultHandler") Ref<IRouletteResultHandler> resultHandler;

private:
    void countGame(Ref<RouletteProcessedObject> answer);
    void onPlayerKickedOut();
    void giveUpSeat();

    INJECT Ref<RouletteRoomSignals> _signals;
    INJECT_ID("rouletteMainStage") Ref<IRouletteMainStage> _mainStage;
    INJECT_ID("layoutManager") Ref<IGameRoomLayoutManager> _layoutManager;
    // For as long as the server has a seat for the player.
    Ref<RouletteRoomLoginResponse> _roomLoginResponse;
    int _playedGames = 0;
};
