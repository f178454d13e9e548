#include "v00/ui/cards/CardRoomManagerBase.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/cards/CardTableRecords.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/cards/CardTableMainStage.h"
#include "v00/ui/cards/CardTablePm.h"
#include "v00/ui/cards/CardTablePresenter.h"
#include "v00/ui/cards/CardTableSignals.h"
#include "v00/ui/table/ChipClipFactory.h"
#include "v00/ui/table/TablePopups.h"
#include "v00/ui/table/TableSounds.h"

static constinit Log logger(CardRoomManagerBase::record);

static constexpr int kChipsKept = 200;
static constexpr const char* kTablePart = "mainStageRealDeal";

Ref<RemoteAssets> CardRoomManagerBase::getRoomPakUrls()
{
    auto assets = make<RemoteAssets>();
    for (auto* file : {"main.starpak", "sounds.starpak"})
        assets->push(make<PakRemoteAsset>(getBasePakPath() + file));
    return assets;
}

Ref<RemoteAssets> CardRoomManagerBase::getLazyLoadingPakUrls()
{
    auto assets = make<RemoteAssets>();
    assets->push(make<PakRemoteAsset>(getBasePakPath() + "bet-level-popup.starpak")->downloadToDisk());
    return assets;
}

Ref<RaraClip> CardRoomManagerBase::getMainStageClip() { return tableStage()->mainMC(); }
Ref<RoomSignalsBase> CardRoomManagerBase::signalsBase() { return driver()->tableSignals(); }
Text CardRoomManagerBase::playedGames() const { return NumberFormatUtils::formatNumber(_playedGames); }

void CardRoomManagerBase::beforeLoadRoom(Ref<RoomLoginResponse> response)
{
    RoomManagerBase::beforeLoadRoom(response);
    _roomLoginResponse = response;
}

void CardRoomManagerBase::initializeRoomManagerPostLoad()
{
    auto signals = driver()->tableSignals();
    signals->playerKickedOut()->add(this, &CardRoomManagerBase::onPlayerKickedOut);
    roomDestroying()->addOnce(this, &CardRoomManagerBase::leaveGame);
    signals->listenToSnapshots({this, &CardRoomManagerBase::countPlayedGame});
    if (isBuildingHalted(false))
        return;
    initializeRoom();
    if (isBuildingHalted(true))
        return;
    _layoutManager->init(getMainStageClip(), signals);
    addToRoomContainer();
    eventProcessor()->restoreState(driver()->currentSnapshot());
}

void CardRoomManagerBase::buildTable(Text mainLinkage, Text chipLinkage)
{
    _mainLinkage = mainLinkage;
    ChipClipFactory::instance = make<ChipClipFactory>(chipLinkage, kChipsKept);
    ChipClipFactory::instance->setDenominations(driver()->betAmounts());
    tableStage()->processClip(GuiUtils::createClip(mainLinkage));

    auto signals = driver()->tableSignals();
    signals->listenToBetLevel({this, &CardRoomManagerBase::onBetLevelChanged});
    signals->listenToSnapshots({this, &CardRoomManagerBase::present});
    signals->slotRoomAddedToStage()->addOnce(this, &CardRoomManagerBase::playEntrySounds);
}

Ref<CardTablePresenter> CardRoomManagerBase::eventProcessor()
{
    if (!_eventProcessor)
        _eventProcessor = createEventProcessor();
    return _eventProcessor;
}

void CardRoomManagerBase::countPlayedGame()
{
    if (auto game = driver()->currentGame(); game->isCompleted() && game->appUserSeat())
        _playedGames++;
}

void CardRoomManagerBase::present(Ref<Object> snapshot) { eventProcessor()->process(snapshot); }

void CardRoomManagerBase::playEntrySounds()
{
    sounds()->playRoleInfinitely("AmbientMusicLoop", getMainStageClip());
    sounds()->playRole("Welcome");
}

void CardRoomManagerBase::onBetLevelChanged(Ref<Object> response)
{
    auto mainClip = getMainStageClip();
    tableStage()->destroy();
    _eventProcessor = DestroyUtils::destroy(_eventProcessor);

    auto fresh = GuiUtils::createClip(_mainLinkage);
    auto oldTable = mainClip->getChildByName(kTablePart);
    GuiUtils::addChildAbove(oldTable, fresh->getChildByName(kTablePart));
    oldTable->removeFromParent();
    oldTable->dispose();
    fresh->dispose();

    ChipClipFactory::instance->setDenominations(driver()->betAmounts());
    tableStage()->processClip(mainClip);
    if (auto layout = RoomLayoutManager::instance; layout && layout->isInitialized())
        layout->doLayout();
    eventProcessor()->restoreState(response);
}

void CardRoomManagerBase::onPlayerKickedOut()
{
    logger.debug("Player kicked out of table, showing popup");
    auto popup = createKickedOutPopup();
    popup->kickOut_BackToLobby->addOnce(&BackToLobbyHelper::goBackWithDefaultTask);
    popup->show();
}

void CardRoomManagerBase::leaveGame()
{
    if (!std::exchange(_hasLeftGame, true))
        driver()->leaveCurrentGame();
}

void CardRoomManagerBase::destroyRoom()
{
    _roomLoginResponse = nullptr;
    ChipClipFactory::instance = DestroyUtils::destroy(ChipClipFactory::instance);
    _eventProcessor = DestroyUtils::destroy(_eventProcessor);
}

// The player has a seat from the login on, also when the room was never built.
void CardRoomManagerBase::onRoomDestroyed() { leaveGame(); }
