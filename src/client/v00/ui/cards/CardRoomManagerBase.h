#pragma once

#include "v00/ui/common/RoomManagerBase.h"

class CardTablePm;
class CardTablePresenter;
class ICardTableMainStage;
class IGameRoomLayoutManager;
class TableKickedOutPopup;
class TableSounds;

// A visit to a card table: it builds the main stage over the room's clip, gives the driver's snapshots to the
// presenter, and builds the table anew when the bet level changes. That is the child "mainStageRealDeal" of the clip.
class CardRoomManagerBase : public RoomManagerBase {
    CLASS()
public:
    Ref<RemoteAssets> getRoomPakUrls() override;
    Ref<RemoteAssets> getLazyLoadingPakUrls() override;
    Ref<RaraClip> getMainStageClip() override;
    PROPERTY Ref<RoomSignalsBase> signalsBase() override;

protected:
    void beforeLoadRoom(Ref<RoomLoginResponse> response) override;
    void addCommonAssets(Ref<RemoteAssets>) override {}
    PROPERTY bool lazyLoadingAllowed() override { return true; }
    void addDynamicContentAssets(Ref<RemoteAssets>) override {}
    void initializeRoomManagerPostLoad() override;
    void destroyRoom() override;
    void onRoomDestroyed() override;

    // ---- What a game supplies ----
    virtual Ref<CardTablePm> driver() = 0;
    virtual Ref<ICardTableMainStage> tableStage() = 0;
    virtual Ref<TableSounds> sounds() = 0;
    virtual Ref<TableKickedOutPopup> createKickedOutPopup() = 0;
    // Whether a script halts the building, before or after initializeRoom().
    virtual bool isBuildingHalted(bool after) = 0;

    // ---- What a room of that game supplies ----
    // Calls buildTable().
    virtual void initializeRoom() = 0;
    virtual Ref<CardTablePresenter> createEventProcessor() = 0;

    void buildTable(Text mainLinkage, Text chipLinkage);
    Text playedGames() const;

    Ref<RoomLoginResponse> _roomLoginResponse;

private:
    Ref<CardTablePresenter> eventProcessor();
    void countPlayedGame();
    void present(Ref<Object> snapshot);
    void onBetLevelChanged(Ref<Object> response);
    void playEntrySounds();
    void onPlayerKickedOut();
    void leaveGame();

    INJECT_ID("layoutManager") Ref<IGameRoomLayoutManager> _layoutManager;
    Ref<CardTablePresenter> _eventProcessor;
    Text _mainLinkage;
    int _playedGames = 0;
    bool _hasLeftGame = false;
};
