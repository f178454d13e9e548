/*
 * Keeps the cash race definitions and the ended games that the application login delivers, and
 * looks definitions up by id, program name or room, for C++ callers as well as scripts. The login
 * handler fills both lists, so the lookups and the end popups find nothing from the login before
 * it has run. Acknowledgements and likes go to the server as separate calls, while local notes
 * record which ends were seen and which players were sent a like.
 */
#include "pm/cashRace/CashRacePm.h"

#include "GameSignals.h"
#include "common/tasks/TaskSequence.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/cashRace/CashRaceData.h"
#include "pm/KeyedCollection.h"
#include "pm/LikesSentInterval.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/lobby/SelvinaLobbyManagerService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/cashRace/CashRaceGameEndPopup.h"

void CashRacePm::init()
{
    instance = this;
    // Without a lobby service, no end popups are queued. Only the handler is registered here; it
    // reads the ended games when it is called, not now.
    if (auto lobby = SelvinaLobbyManagerService::instance())
        lobby->loginPhase2Tasks()->add(this, &CashRacePm::appendEndPopups);
    SharedMap::registerInvoke("CashRacePm.findCashRace", {this, &CashRacePm::findCashRace});
    SharedMap::registerInvoke("CashRacePm.getGameDefinition",
        {this, [this](Ref<Array> arguments) {
             return CashRaceDefinition::toSharedMap(getGameDefinition(arguments->valueAt(0).toNumber()));
         }});
    SharedMap::registerInvoke("CashRacePm.getGameDefinitionByProgramName",
        {this, [this](Ref<Array> arguments) {
             return CashRaceDefinition::toSharedMap(getGameDefinitionByProgramName(arguments->valueAt(0).to<Text>()));
         }});
    GameSignals::instance->applicationLoginResponseArrived->addOnce(this, &CashRacePm::onApplicationLoginResponse);
}

void CashRacePm::iocDestroy()
{
    instance = nullptr;
    _definitions = nullptr;
    _endedGames = nullptr;
}

void CashRacePm::onApplicationLoginResponse(Ref<ApplicationLoginResponse> response)
{
    auto login = response->getAppendixValue("appLoginCashRace").as<AppLoginCashRace>();
    _definitions = login ? login->definitions : nullptr;
    // Games with an id of 0 or less are dropped, so a login that lists only such games leaves
    // hasEndedGames() false.
    _endedGames = login ? allIn(login->endedGames, [](auto& game) { return game.gameId > 0; }) : nullptr;
}

void CashRacePm::appendEndPopups(Ref<TaskSequence> tasks)
{
    if (hasEndedGames())
        tasks->appendTask(CashRaceGameEndPopup::createTasks(_endedGames));
}

// ---- Definitions ----

Ref<CashRaceDefinition> CashRacePm::getGameDefinition(double gameDefinitionId) const
{
    return firstWith(_definitions, &CashRaceDefinition::gameDefinitionId, gameDefinitionId);
}

Ref<CashRaceDefinition> CashRacePm::getGameDefinitionByProgramName(Text programName) const
{
    return firstWith(_definitions, &CashRaceDefinition::programName, programName);
}

Ref<List<Ref<CashRaceDefinition>>> CashRacePm::getGameDefinitionsByRoomId(double roomId) const
{
    return allIn(_definitions, [&](auto& race) { return race.roomIds && race.roomIds->contains(roomId); });
}

Ref<HashMap> CashRacePm::findCashRace(Ref<Array> arguments)
{
    auto races = getGameDefinitionsByRoomId(arguments->valueAt(0).toNumber());
    // Highest priority first, and only then the check for a lobby package. With priorities 5 (no
    // package), 3 and 1 (both with one), the race with 3 is returned.
    races->sort([](auto& a, auto& b) { return a->lobbyPakPriority > b->lobbyPakPriority; });
    return CashRaceDefinition::toSharedMap(firstIn(races, [](auto& race) { return bool(race.lobbyPakUrl); }));
}

void CashRacePm::addOrUpdate(Ref<CashRaceDefinition> newDefinition)
{
    replaceOrAppend(_definitions, newDefinition, &CashRaceDefinition::gameDefinitionId);
}

// ---- The server ----

void CashRacePm::ackGame(double gameId, Function<void(Ref<CashRaceGameAckResponse>)> onResponse)
{
    auto call = make<OrvixRPC>(FACADE, "ackGame", make<CashRaceGameAckRequest>(gameId));
    // The callback must be attached before call() sends the request. Without one, the
    // acknowledgement is still sent.
    if (onResponse) {
        call->setExtraData(onResponse.toCallable());
        call->addCallback(onResponse.toCallable());
    }
    call->call();
}

// Check and note are one step, so a caller pays out only on true. The ids last as long as this
// object, because neither a login nor iocDestroy() clears them.
bool CashRacePm::noteAcknowledged(double gameId)
{
    if (_acknowledgedIds->contains(gameId))
        return false;
    _acknowledgedIds->push(gameId);
    return true;
}

void CashRacePm::sendLike(double gameId, double userId)
{
    make<OrvixRPC>(FACADE, "sendLike", make<CashRaceSendLikeRequest>(gameId, userId))->call();
    LikesSentInterval::markLikeSent(userId);
}

// Marks the same per-player interval as sendLike(), so a like sent through either function counts
// for both.
void CashRacePm::likePlayerWin(double gameId, double playerId)
{
    make<OrvixRPC>(FACADE, "likePlayerWin", make<GenericData>()->add("gameId", gameId)->add("playerId", playerId))
        ->call();
    LikesSentInterval::markLikeSent(playerId);
}
