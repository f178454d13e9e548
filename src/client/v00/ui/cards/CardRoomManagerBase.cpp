/*
 * Connects the driver's signals to the presenter that shows the table. buildTable() has to run
 * first, since it processes the main clip and adds the listeners; onTableBuilt() then restores the
 * current state, and later snapshots go through present(). The presenter is created on first use.
 * When the bet level changes, the stage and the presenter are torn down and set up again around
 * the same main clip.
 */
#include "v00/ui/cards/CardRoomManagerBase.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/cards/CardTablePm.h"
#include "v00/ui/cards/CardTablePresenter.h"
#include "v00/ui/table/TableMainStage.h"
#include "v00/ui/table/TableSignals.h"
#include "v00/ui/table/TableSounds.h"

static constexpr const char* kTablePart = "mainStageRealDeal";

Ref<RemoteAssets> CardRoomManagerBase::getRoomPakUrls()
{
    auto assets = make<RemoteAssets>();
    for (auto* file : {"main.starpak", "sounds.starpak"})
        assets->push(make<PakRemoteAsset>(getBasePakPath() + file));
    return assets;
}

void CardRoomManagerBase::buildTable(Text mainLinkage, Text chipLinkage)
{
    _mainLinkage = mainLinkage;
    createChips(chipLinkage);
    tableStage()->processClip(GuiUtils::createClip(mainLinkage));

    auto signals = driver()->tableSignals();
    signals->listenToBetLevel({this, &CardRoomManagerBase::onBetLevelChanged});
    signals->listenToSnapshots({this, &CardRoomManagerBase::present});
    signals->slotRoomAddedToStage()->addOnce(this, &CardRoomManagerBase::playEntrySounds);
}

void CardRoomManagerBase::onTableBuilt() { presenter()->restoreState(as<CardTablePm>(driver())->currentSnapshot()); }

Ref<CardTablePresenter> CardRoomManagerBase::presenter()
{
    if (!_presenter)
        _presenter = createPresenter();
    return _presenter;
}

void CardRoomManagerBase::present(Ref<Object> snapshot) { presenter()->process(snapshot); }

void CardRoomManagerBase::playEntrySounds()
{
    sounds()->playRoleInfinitely("AmbientMusicLoop", getMainStageClip());
    sounds()->playRole("Welcome");
}

void CardRoomManagerBase::onBetLevelChanged(Ref<Object> response)
{
    auto mainClip = getMainStageClip();
    tableStage()->destroy();
    _presenter = DestroyUtils::destroy(_presenter);

    // Only the table part moves from the fresh clip into the main clip. It goes in above the old
    // part before that one is removed, because the old part marks the place among the children.
    auto fresh = GuiUtils::createClip(_mainLinkage);
    auto oldTable = mainClip->getChildByName(kTablePart);
    GuiUtils::addChildAbove(oldTable, fresh->getChildByName(kTablePart));
    oldTable->removeFromParent();
    oldTable->dispose();
    fresh->dispose();

    tableStage()->processClip(mainClip);
    if (auto layout = RoomLayoutManager::instance; layout && layout->isInitialized())
        layout->doLayout();
    // The old presenter is gone, so this creates a new one, which starts from the state in the
    // response.
    presenter()->restoreState(response);
}

void CardRoomManagerBase::destroyRoom()
{
    TableRoomManagerBase::destroyRoom();
    _presenter = DestroyUtils::destroy(_presenter);
}
