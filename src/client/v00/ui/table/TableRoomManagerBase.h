#pragma once

#include "v00/ui/common/RoomManagerBase.h"

class IGameRoomLayoutManager;
class ITableMainStage;
class TableKickedOutPopup;
class TablePm;

// Manages the room of a card or roulette table. It builds the main stage, gives up the player's seat when the room is
// left, and tells the player when the seat is lost.
class TableRoomManagerBase : public RoomManagerBase {
    CLASS()
public:
    Ref<RemoteAssets> getLazyLoadingPakUrls() override;
    Ref<RaraClip> getMainStageClip() override;
    PROPERTY Ref<RoomSignalsBase> signalsBase() override;
    Text getRoomLogoutStatsString() override { return "Played games: " + playedGames(); }

protected:
    void addCommonAssets(Ref<RemoteAssets>) override {}
    PROPERTY bool lazyLoadingAllowed() override { return true; }
    void addDynamicContentAssets(Ref<RemoteAssets>) override {}
    void initializeRoomManagerPostLoad() override;
    void destroyRoom() override;
    void onRoomDestroyed() override;

    virtual Ref<TablePm> driver() = 0;
    virtual Ref<ITableMainStage> tableStage() = 0;
    virtual Ref<TableKickedOutPopup> createKickedOutPopup() = 0;
    // Returns whether a script stops the building of the room, before or after initializeRoom().
    virtual bool isBuildingHalted(bool after) = 0;
    // Creates the chips and the main stage's clip.
    virtual void initializeRoom() = 0;
    // Lets a game complete its table. Called when the main stage is in the room.
    virtual void onTableBuilt() {}

    void createChips(Text linkageName);
    Text playedGames();

private:
    void updateChips();
    void onPlayerKickedOut();
    void leaveGame();

    INJECT_ID("layoutManager") Ref<IGameRoomLayoutManager> _layoutManager;
    bool _hasLeftGame = false;
};
