/*
 * Leads a table's room from loading to its end. After loading it connects the signals, lets the
 * subclass build the room, sets up the layout and puts the stage into the room, and a script can
 * halt this before or after the building. Two paths lead to leaveGame() at the end, and a flag
 * lets the first one through.
 */
#include "v00/ui/table/TableRoomManagerBase.h"

#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/table/ChipClipFactory.h"
#include "v00/ui/table/TableMainStage.h"
#include "v00/ui/table/TablePm.h"
#include "v00/ui/table/TablePopups.h"
#include "v00/ui/table/TableSignals.h"

static constinit Log logger(TableRoomManagerBase::record);

static constexpr int kChipsKept = 200;

Ref<RemoteAssets> TableRoomManagerBase::getLazyLoadingPakUrls()
{
    auto assets = make<RemoteAssets>();
    assets->push(make<PakRemoteAsset>(getBasePakPath() + "bet-level-popup.starpak")->downloadToDisk());
    return assets;
}

Ref<RaraClip> TableRoomManagerBase::getMainStageClip() { return tableStage()->mainMC(); }
Ref<RoomSignalsBase> TableRoomManagerBase::signalsBase() { return driver()->tableSignals(); }
Text TableRoomManagerBase::playedGames() { return NumberFormatUtils::formatNumber(driver()->playedGames()); }

void TableRoomManagerBase::initializeRoomManagerPostLoad()
{
    auto signals = driver()->tableSignals();
    // Connected before the first halt check, because a room whose building is halted can still
    // lose its seat or be left.
    signals->playerKickedOut()->add(this, &TableRoomManagerBase::onPlayerKickedOut);
    roomDestroying()->addOnce(this, &TableRoomManagerBase::leaveGame);
    if (isBuildingHalted(false))
        return;
    initializeRoom();
    if (isBuildingHalted(true))
        return;
    // The layout needs the main stage's clip, which exists only after initializeRoom().
    _layoutManager->init(getMainStageClip(), signals);
    addToRoomContainer();
    onTableBuilt();
}

void TableRoomManagerBase::createChips(Text linkageName)
{
    // Needed before a ChipStack gets its clip, because the stack draws its pile through this
    // instance immediately.
    ChipClipFactory::instance = make<ChipClipFactory>(linkageName, kChipsKept);
    driver()->tableSignals()->listenToBetLevel({this, &TableRoomManagerBase::updateChips});
    // The listener hears only later changes, so the amounts known now are applied here.
    updateChips();
}

void TableRoomManagerBase::updateChips() { ChipClipFactory::instance->setDenominations(driver()->betAmounts()); }

void TableRoomManagerBase::onPlayerKickedOut()
{
    logger.debug("Player kicked out of table, showing popup");
    auto popup = createKickedOutPopup();
    popup->kickOut_BackToLobby->addOnce(&BackToLobbyHelper::goBackWithDefaultTask);
    popup->show();
}

void TableRoomManagerBase::leaveGame()
{
    // Called both when the room's destruction begins and after it. The flag is set before the
    // call, so the model is told once even if leaving leads back here.
    if (!std::exchange(_hasLeftGame, true))
        driver()->leaveCurrentGame();
}

void TableRoomManagerBase::destroyRoom()
{
    // A ChipStack whose chips land later tests this instance before it uses it.
    ChipClipFactory::instance = DestroyUtils::destroy(ChipClipFactory::instance);
}

// The player has a seat from the login on, even if the room was never built.
void TableRoomManagerBase::onRoomDestroyed() { leaveGame(); }
