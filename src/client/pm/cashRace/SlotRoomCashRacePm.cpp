/*
 * Tracks the player's game in each cash race of the room, keyed by the id of the race's
 * definition. The room login supplies the races and first games; after that, answers to spins and
 * polls both pass through updateGameDatas(), which filters them. A poll is a single timer followed
 * by one request, and its signal leaves it to the listeners to schedule the next. The likes of
 * winners use a second timer, which renews itself until each game's time is up. Most handlers do
 * nothing until the login has set the list of races.
 */
#include "pm/cashRace/SlotRoomCashRacePm.h"

#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/HashSet2.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/cashRace/CashRaceData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinRequest.h"
#include "data/slot/SpinResponse.h"
#include "pm/KeyedCollection.h"
#include "pm/cashRace/CashRacePm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "ui/cashRace/CashRaceView.h"
#include "ui/cashRace/CashRaceViewManager.h"
#include "ui/polling/DataPollingService.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

// How long the room asks for likes.
constexpr int kLongestLikesPollingMs = 30'000;

void SlotRoomCashRacePm::iocInit()
{
    instance = this;
    GameSignals::instance->roomLoginResponse->add(this, &SlotRoomCashRacePm::onRoomLoginResponse);
    GameSignals::instance->spinResponse->add(this, &SlotRoomCashRacePm::onSpinResponse);
    SpinRequest::RequestDecoration()->add(this, &SlotRoomCashRacePm::decorateSpinRequest);
    auto room = SlotRoomSignals::instance;
    // The handlers above stay connected because they serve every spin, while the ones from here on
    // run once while the room is set up.
    room->roomInitProcess()->addOnce(this, &SlotRoomCashRacePm::addReelDecorators);
    room->addRoomFeatures()->addOnce(this, &SlotRoomCashRacePm::addRoomPaks);
    room->getLazyLoadingPakUrls()->addOnce(this, &SlotRoomCashRacePm::addLazyPaks);
}

void SlotRoomCashRacePm::iocDestroy()
{
    // Another room's object may already have taken over the shared instance, which must then stay.
    if (instance == this)
        instance = nullptr;
    cancelDataPolling();
}

// ---- Entering the room ----

void SlotRoomCashRacePm::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    Value races = response->getAppendixValue("cashRaces");
    // Leaves the list of races null, which keeps isActive() false and switches off the spin data
    // and the polling. An empty list would still count as active.
    if (races.isNull())
        return;
    _definitions = make<List<Ref<CashRaceDefinition>>>();
    for (auto race : listOf<CashRaceRoomLoginData>(races)) {
        auto definition = race->cashRaceDefinition;
        if (!definition)
            continue;
        // The same definition object goes into both lists, so application-wide lookups by id find
        // the one this room uses.
        CashRacePm::instance->addOrUpdate(definition);
        _definitions->push(definition);
        _games->set(definition->gameDefinitionId, race->gameData);
    }
    SlotRoomSignals::instance->slotRoomAddedToStage()->addOnce(this, &SlotRoomCashRacePm::scheduleNextDataPolling);
    // Stops a waiting poll before each spin, because the answer to the spin can bring the games
    // itself.
    SlotRoomSignals::instance->beforeDispatchingSpinRequest()->add(this, &SlotRoomCashRacePm::cancelDataPolling);
}

void SlotRoomCashRacePm::addRoomPaks(Ref<RemoteAssets> assets)
{
    for (auto& race : presentIn(_definitions))
        if (race->roomPakUrl && !race->roomPakLazyLoading)
            assets->push(make<PakRemoteAsset>(race->roomPakUrl)->asOptional());
}

void SlotRoomCashRacePm::addLazyPaks(Ref<RemoteAssets> assets)
{
    for (auto& race : presentIn(_definitions)) {
        // Captures only the id and looks the view up after the download, since the view may not
        // exist yet, or no longer, at that time.
        auto tellView = [id = race->gameDefinitionId] {
            auto views = CashRaceViewManager::instance;
            if (auto view = views ? views->getViewByDefinition(id) : nullptr)
                view->initOnPakLoaded();
        };
        if (race->roomPakUrl && race->roomPakLazyLoading)
            assets->push(make<PakRemoteAsset>(race->roomPakUrl, Function<void()>(this, tellView)));
        if (race->endPopupPakUrl)
            assets->push(make<PakRemoteAsset>(race->endPopupPakUrl)->downloadToDisk());
    }
}

void SlotRoomCashRacePm::addReelDecorators()
{
    // The loop below needs a list, and there is none if the login had no races.
    if (!isActive())
        return;
    auto reels = SlotRoomManager::instance->slotReelsManager()->getSlotReelView();
    for (auto race : _definitions)
        reels->addReelSymbolDecorator(make<CashRaceReelSymbolDecorator>(race));
}

// ---- The games ----

Ref<CashRaceGameData> SlotRoomCashRacePm::getGameDataByDefinition(double cashRaceDefinitionId) const
{
    return _games->get(cashRaceDefinitionId);
}

void SlotRoomCashRacePm::updateGameDatas(Ref<List<Ref<CashRaceGameData>>> games)
{
    for (auto& game : presentIn(games)) {
        double race = game->gameDefinitionId;
        // A late answer can still contain a game whose end the player has seen, and storing it
        // would bring that game back. Games of races that aren't in this room are skipped too.
        if (_completedGameIds->contains(game->gameId)
            || !firstWith(_definitions, &CashRaceDefinition::gameDefinitionId, race))
            continue;
        // Null marks a race that the player hasn't joined. createDataRequest() then asks by
        // definition instead of by game.
        _games->set(race, game->isAppUserInGame() ? game : nullptr);
    }
}

Ref<List<double>> SlotRoomCashRacePm::currentGameIds() const
{
    auto ids = make<List<double>>();
    for (auto& game : presentIn(_games->values()))
        ids->push(game->gameId);
    return ids;
}

// Each race appears in exactly one of the two lists. If race 7 has game 501 and race 9 has none,
// gameIds is [501] and gameDefinitionIds is [9].
Ref<CashRaceDataRequest> SlotRoomCashRacePm::createDataRequest() const
{
    auto request = make<CashRaceDataRequest>();
    for (auto race : _definitions) {
        if (auto game = _games->get(race->gameDefinitionId))
            request->gameIds->push(game->gameId);
        else
            request->gameDefinitionIds->push(race->gameDefinitionId);
    }
    return request;
}

void SlotRoomCashRacePm::decorateSpinRequest(Ref<JSONObject> request)
{
    if (isActive())
        request->putObject("cashRaceDataRequest", createDataRequest()->toJSONObject());
}

void SlotRoomCashRacePm::onSpinResponse(Ref<SpinResponse> spinResponse)
{
    if (!isActive())
        return;
    if (auto races = spinResponse->getAppendixValue("cashRace").as<CashRaceSpinData>())
        updateGameDatas(races->gameDatas);
    // Happens even if the answer had no race data. Polling resumes when scheduleNextDataPolling()
    // is called again.
    cancelDataPolling();
}

void SlotRoomCashRacePm::onViewFullyAckedGame(Ref<CashRaceGameAckResponse> response)
{
    // Must be noted for good, because removing the game alone wouldn't stop a later answer from
    // adding it again.
    _completedGameIds->push(response->gameId);
    _games->remove(response->gameDefinitionId);
    if (auto next = response->nextGameData)
        _games->set(next->gameDefinitionId, next);
    // Dispatched last, so that listeners who look up the race already find the next game, or none.
    _fullyAcked->dispatch(response->gameDefinitionId);
}

// ---- Polling ----

void SlotRoomCashRacePm::scheduleNextDataPolling()
{
    cancelDataPolling();
    if (isActive())
        _dataPoll = invokeLaterInRoom({this, &SlotRoomCashRacePm::pollData}, gameDataPollingInterval);
}

// Stops only a poll that is still waiting. A request already sent goes on, which is why pollData()
// compares the spin counts.
void SlotRoomCashRacePm::cancelDataPolling() { _dataPoll = clearTimeoutInRoom(_dataPoll); }

void SlotRoomCashRacePm::pollData()
{
    _dataPoll = nullptr;
    auto ids = currentGameIds();
    // With no game to ask about, the chain ends here without a signal or a new timer.
    if (ids->isEmpty())
        return;
    auto polling = DataPollingService::instance;
    // The count is taken when the request is made. If it was 12 then and is 13 when the answer
    // arrives, the answer is discarded and a new poll scheduled.
    auto onAnswer = [this, polling, spins = polling->spinsAnswered()](Ref<CashRacePollGamesResponse> response) {
        // If the player has spun in the meantime, this response is out of date. Not every spin requests the data again,
        // so this must be done here.
        if (polling->spinsAnswered() != spins)
            scheduleNextDataPolling();
        else
            onPollData(response);
    };
    make<OrvixRPC>(FACADE, "pollData", make<CashRacePollGamesRequest>(ids), AnyFunction(this, onAnswer))
        ->onFailure({this, &SlotRoomCashRacePm::scheduleNextDataPolling})
        ->call();
}

void SlotRoomCashRacePm::hookFlipLocation()
{
    if (auto ids = currentGameIds(); !ids->isEmpty())
        make<OrvixRPC>(FACADE, "_devHook_toggleRank", make<GenericData>()->add("gameIds", ids),
            AnyFunction(this, &SlotRoomCashRacePm::onPollData))
            ->call();
}

void SlotRoomCashRacePm::onPollData(Ref<CashRacePollGamesResponse> response)
{
    if (!isActive())
        return;
    // The signal below is sent even without a response, so listeners that schedule the next poll
    // on it aren't left waiting.
    if (response)
        updateGameDatas(response->gameDatas);
    _pollDataArrived->dispatch();
}

// ---- The likes of winners ----

void SlotRoomCashRacePm::pollGameForLikes(Ref<CashRaceGameData> gameData)
{
    // A second call for the same game replaces its entry, which restarts its half minute and
    // empties its processed likes.
    auto entry = make<CashRaceWinnerLikes>();
    entry->gameId = gameData->gameId;
    entry->gameData = gameData;
    entry->startTime = CoreUtils::getTimer2();
    entry->processedLikes = make<HashSet2>();
    _likes->set(gameData->gameId, entry);
    scheduleLikesPolling();
}

void SlotRoomCashRacePm::scheduleLikesPolling()
{
    // All games share one timer, so adding a game also postpones the next poll of the others.
    clearTimeoutInRoom(_likesPoll);
    _likesPoll = invokeLaterInRoom({this, &SlotRoomCashRacePm::pollLikes}, winnerLikePollingInterval);
}

void SlotRoomCashRacePm::pollLikes()
{
    _likesPoll = nullptr;
    // The limit itself still counts: an entry started at 10,000 ms is asked about at 40,000 ms,
    // but dropped at 40,001 ms or later.
    for (auto [gameId, entry] : _likes)
        if (CoreUtils::getTimer2() - entry->startTime > kLongestLikesPollingMs)
            _likes->remove(gameId);
    if (!_likes->isEmpty())
        make<OrvixRPC>(FACADE, "getGameWinnersLikes", make<CashRaceWinnerLikesRequest>(_likes->keys()),
            AnyFunction(this, &SlotRoomCashRacePm::onLikes))
            ->call();
}

void SlotRoomCashRacePm::onLikes(Ref<CashRaceWinnerLikesResponse> response)
{
    if (_likes->isEmpty())
        return;
    // Each answer schedules the next poll, so requests don't overlap within this chain and
    // pollLikes() ends it once no entries remain.
    scheduleLikesPolling();
    for (auto& received : presentIn(response->winnerLikesList))
        if (auto entry = _likes->get(received->gameId)) {
            // The received likes replace the old ones, and listeners get the whole entry,
            // including its game and processed likes.
            entry->likes = received->likes;
            _winnerLikeArrived->dispatch(entry);
        }
}
