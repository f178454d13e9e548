#pragma once

#include "v00/ui/table/TableRoomManagerBase.h"

class CardTablePresenter;
class TableSounds;

// Manages a card room: passes the states of the game from CardTablePm to the CardTablePresenter, and rebuilds the table
// when the bet level changes. The table is the child "mainStageRealDeal" of the main stage's clip.
class CardRoomManagerBase : public TableRoomManagerBase {
    CLASS()
public:
    Ref<RemoteAssets> getRoomPakUrls() override;

protected:
    void onTableBuilt() override;
    void destroyRoom() override;

    virtual Ref<TableSounds> sounds() = 0;
    virtual Ref<CardTablePresenter> createPresenter() = 0;

    // Creates the chips and the main stage. Games call it in initializeRoom().
    void buildTable(Text mainLinkage, Text chipLinkage);

private:
    Ref<CardTablePresenter> presenter();
    void present(Ref<Object> snapshot);
    void onBetLevelChanged(Ref<Object> response);
    void playEntrySounds();

    Ref<CardTablePresenter> _presenter;
    Text _mainLinkage;
};
