/*
 * Runs a card room from login to exit. The manager builds the table, passes the driver's snapshots
 * to the presenter and gives up the seat at the end. The presenter plays a snapshot as a queue of
 * steps with pauses between them; the steps added by finish() report back to the driver, which
 * holds further snapshots until then. A new bet level destroys the views and the presenter and
 * sets them up again inside the same main clip. The chip factory is shared through a static
 * instance that lives from buildTable() to destroyRoom().
 */
#include "v00/ui/cards/CardRoomManagerBase.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/cards/CardTableRecords.h"
#include "data/lobby/Room.h"
#include "data/table/TableRecords.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/PiggyBankPm.h"
#include "pm/UserPm.h"
#include "runtime/Turn.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/levelUp/LevelUpTasks.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/cards/CardGameProperties.h"
#include "v00/ui/cards/CardRoomContextFactory.h"
#include "v00/ui/cards/CardTableMainStage.h"
#include "v00/ui/cards/CardTablePm.h"
#include "v00/ui/cards/CardTablePresenter.h"
#include "v00/ui/cards/CardTableSignals.h"
#include "v00/ui/common/RoomDynamicAssetView.h"
#include "v00/ui/table/ChipClipFactory.h"
#include "v00/ui/table/TablePopups.h"
#include "v00/ui/table/TableSounds.h"

static constinit Log logger(CardRoomManagerBase::record);

static constexpr int kChipsKept = 200;
static constexpr const char* kTablePart = "mainStageRealDeal";

Ref<IRoomContext> CardRoomContextFactory::createRoomContext(Text name)
{
    if (!_contextClasses->has(name))
        throw Error("No " + roomType()->name() + " Room Context Class found for " + name);
    return as<IRoomContext>(_contextClasses->get(name)->newInstance());
}

Ref<MapBase> CardGameProperties::read(Text linkageName)
{
    return GuiUtils::createClip(linkageName)->getClientProperty("json_configuration").as<MapBase>();
}

// The default stands in for a null map or an absent key only: a stored 0 or false is returned as
// it is.
Value CardGameProperties::valueIn(Ref<MapBase> configuration, Text key, Value defaultValue)
{
    return configuration && configuration->hasKey(key) ? configuration->valueOf(key) : defaultValue;
}

// ---- The room ----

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
    signals->playerKickedOut()->add({this, &CardRoomManagerBase::onPlayerKickedOut});
    // Added before the first check for a halt, so that a room whose building stops early still
    // gives up its seat.
    roomDestroying()->addOnce({this, &CardRoomManagerBase::leaveGame});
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
    // The bet amounts are set before the stage processes its clip, here and after a change of bet
    // level.
    ChipClipFactory::instance->setDenominations(driver()->betAmounts());
    tableStage()->processClip(GuiUtils::createClip(mainLinkage));

    auto signals = driver()->tableSignals();
    signals->listenToBetLevel({this, &CardRoomManagerBase::onBetLevelChanged});
    signals->listenToSnapshots({this, &CardRoomManagerBase::present});
    signals->slotRoomAddedToStage()->addOnce({this, &CardRoomManagerBase::playEntrySounds});
}

Ref<CardTablePresenter> CardRoomManagerBase::eventProcessor()
{
    if (!_eventProcessor)
        _eventProcessor = createEventProcessor();
    return _eventProcessor;
}

// Runs for each snapshot. The driver stores a snapshot before it announces it, so currentGame() is
// already the game that has just arrived. Games the player only watched don't count.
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
    // Fetched before the stage is destroyed, because destroy() drops the stage's reference to its
    // clip.
    auto mainClip = getMainStageClip();
    tableStage()->destroy();
    _eventProcessor = DestroyUtils::destroy(_eventProcessor);

    auto fresh = GuiUtils::createClip(_mainLinkage);
    auto oldTable = mainClip->getChildByName(kTablePart);
    // The old part is still needed here as the anchor for the new one. The rest of the fresh clip
    // is thrown away.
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
    // Both the roomDestroying() signal and onRoomDestroyed() lead here. The flag lets only the
    // first of them reach the driver.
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

// ---- The main stage ----

void CardTableMainStage::processClip(Ref<RaraClip> clip)
{
    // Set before buildViews(), because add() hands this clip to each view. What goes into _parts
    // from here on is destroyed together with the stage.
    _mainClip = clip;
    buildViews();
    _parts->push(SharedMap::invoke("ChallengeViewManager.processClip", arrayOf(clip)));
    for (auto view : RoomDynamicAssetView::initViews(SharedRoomManager::instance->roomId()))
        _parts->push(view);
}

void CardTableMainStage::add(Ref<TableView> view)
{
    _parts->push(view);
    view->process(_mainClip);
}

void CardTableMainStage::destroy()
{
    _mainClip = nullptr;
    // The list is emptied before its parts are destroyed, so a part that reaches back to the stage
    // meanwhile finds neither a clip nor other parts.
    auto parts = _parts->copy();
    _parts->clear();
    DestroyUtils::destroyAll(parts);
}

// ---- The presenter ----

// Frames are counted by both, but not from the same one.
static constexpr int kAfterFullBar = 200;

CardTablePresenter::CardTablePresenter(Ref<CardTablePm> driver) : _driver(std::move(driver)) {}

void CardTablePresenter::destroy()
{
    endCallbacks(this);
    _pause = clearTimeoutInRoom(_pause);
    _steps.clear();
}

void CardTablePresenter::then(Step step) { _steps.push_back({step, false}); }
void CardTablePresenter::repeat(Step step) { _steps.push_back({step, true}); }

void CardTablePresenter::thenAtOnce(Function<void()> step)
{
    then({this, [step] {
              step();
              return 0;
          }});
}

// Plays steps from the front of the queue until it is empty or a pause begins. A step returns the
// milliseconds to wait after it: 0 goes straight on to the next step, while 500 sets a timer and
// ends the loop, and onPauseOver() calls run() again. A repeated step stays in front until it
// returns kNothingLeft. A call from inside a step returns at once, and the outer loop picks up the
// steps it has added.
void CardTablePresenter::run()
{
    // The last step of a snapshot can bring the next one.
    if (std::exchange(_isRunning, true))
        return;
    while (!_steps.empty() && !_pause) {
        // This is a copy, since the step may add to the queue or clear it while it runs.
        auto [step, repeats] = _steps.front();
        int millis = kNothingLeft;
        turn([&] { millis = step(); });
        // The step may have led out of the room.
        if (_steps.empty())
            break;
        if (!repeats || millis == kNothingLeft)
            _steps.erase(_steps.begin());
        if (millis > 0 && !_hurries)
            _pause = invokeLaterInRoom({this, &CardTablePresenter::onPauseOver}, millis);
    }
    _isRunning = false;
}

void CardTablePresenter::onPauseOver()
{
    _pause = nullptr;
    run();
}

// Turning hurry on during a pause cuts that pause short and goes on at once, and later pauses are
// skipped. Turning it off only affects steps that are still to come.
void CardTablePresenter::setHurries(bool hurries)
{
    _hurries = hurries;
    if (!hurries || !_pause)
        return;
    clearTimeoutInRoom(_pause);
    onPauseOver();
}

// The level is compared when the step runs, not when it is queued. Without a new level it costs no
// time; otherwise the following steps wait for the full bar and kAfterFullBar more.
void CardTablePresenter::thenCelebrateLevel(Text taskName, Ref<CardTableGameData> game)
{
    then({this, [this, taskName, game] {
              if (!_driver->isLevelAdvancedOnCompletedGame())
                  return 0;
              auto task = RaraUtils::createInstance("com.orvanta.client.ui.levelUp." + taskName, arrayOf(game));
              as<ITask>(task)->execute();
              return TableLevelUpTask::FULL_BAR_MILLIS + kAfterFullBar;
          }});
}

// The game must have a seat for the player. A seat without a user record passes -1 as the score.
void CardTablePresenter::takePlayersData(Ref<CardTableGameData> game)
{
    auto seat = game->appUserSeat();
    CoinLedger::showOutcome();
    UserPm::instance->updateUserData(seat->user ? seat->user->score : -1, CoinLedger::balanceAfter(seat->balance, game),
        true, !_driver->isLevelAdvancedOnCompletedGame());
}

// Must come last for a snapshot: then() and repeat() only fill the queue, and this starts it. The
// ack is sent before the driver hears that the snapshot was shown, so the request scheduled after
// that counts its interval from the ack instead of going out right away.
void CardTablePresenter::finish(Ref<CardTableGameData> game, Ref<List<Ref<PiggyBankSpinData>>> piggyBanks)
{
    thenAtOnce({PiggyBankPm::instance, &PiggyBankPm::updateOnResponse, piggyBanks});
    if (game->isCompleted())
        thenAtOnce({_driver, &CardTablePm::ackGame});
    thenAtOnce({_driver, &CardTablePm::onProcessGameDataCompleted});
    run();
}
