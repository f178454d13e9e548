/*
 * Holds the ace tournament data of the current room and decides which answers of the server may
 * replace it. Data arrives with the login, with spins, from polling and from the request that
 * reports caught objects. Answers that are outdated or belong to an earlier tournament are passed
 * over, but flying objects of the current tournament are moved into the data that stays. Data from
 * a spin waits until visuallyUpdateAfterSpin(), while other updates become current at once; both
 * then notify the listeners of newDataArrived.
 */
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/ListSearch.h"
#include "data/acetournament/AceTournamentMessages.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"
#include "pm/AceTournamentPm.h"
#include "pm/CoinLedger.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "ui/polling/DataPollingService.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/tournaments/ContestPolling.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

static constinit Log aceLog(SlotRoomAceTournamentPm::record);

static constexpr const char* kAceFacade = "aceTournamentFacade";

void SlotRoomAceTournamentPm::destroy()
{
    aceLog.info("#$# Destroying");
    stopPolling(this, aceLog, "AceTournament");
    instance = nullptr;
}

Ref<AceTournamentDefinition> SlotRoomAceTournamentPm::tournamentDefinition() const
{
    return AceTournamentPm::instance ? AceTournamentPm::instance->getDefinition(tournamentDefinitionId) : nullptr;
}

void SlotRoomAceTournamentPm::onRoomLoginResponse(Ref<SlotRoomLoginResponse> response)
{
    auto login = response->aceTournamentLoginData;
    if (!login || !login->definition)
        return;
    // The definition is stored even if there is no tournament data yet, because joinTournament()
    // needs its id and tournamentDefinition() looks it up in AceTournamentPm.
    tournamentDefinitionId = login->definition->id;
    _tournamentData = login->tournamentData;
    AceTournamentPm::instance->updateDefinition(login->definition);
    if (!_tournamentData)
        return;
    // The login data names just the bet, so the level is looked up by it. This lets the player
    // join again at the same level after a new login.
    _lastBetLevelDefinition = login->definition->getBetLevelByJoinBet(_tournamentData->joinBet);
    startPolling(this);
}

void SlotRoomAceTournamentPm::onSpinResponse(Ref<SpinResponse> response)
{
    auto data = response->aceTournament;
    if (!isActive() || !data)
        return;
    // The answer to a spin can be late, so that a poll has already brought newer data.
    if (data->time <= _tournamentData->time)
        keepFlyingObjectsOf(data);
    else
        updateTournamentData(data, true);
}

void SlotRoomAceTournamentPm::onTournamentResponse(Ref<AceTournamentData> data)
{
    takeAnswer(data, DataPollingService::isAnswerOutdated());
}

void SlotRoomAceTournamentPm::takeAnswer(Ref<AceTournamentData> data, bool isOutdated)
{
    // A late response for the previous room would start a contest in this one.
    if (!isActive())
        return;
    // A closed tournament stays closed. An answer with the same id that still says it is open was
    // created earlier and would bring back the finished contest.
    bool wouldReopen = _tournamentData->closed && !data->closed && data->tournamentId == _tournamentData->tournamentId;
    if (isOutdated || wouldReopen || isOfEarlierTournament(data))
        return keepFlyingObjectsOf(data);
    updateTournamentData(data, false);
}

bool SlotRoomAceTournamentPm::isOfEarlierTournament(Ref<AceTournamentData> data) const
{
    // If tournament 7 was replaced by 8, an answer for 7 is found in the list and counts as
    // earlier. An answer for 9 isn't in the list, so it is accepted as the next tournament.
    return data->tournamentId != _tournamentData->tournamentId && _heldTournamentIds->contains(data->tournamentId);
}

// Keeps the flying objects of data that is never displayed, because the server sends each object only once.
void SlotRoomAceTournamentPm::keepFlyingObjectsOf(Ref<AceTournamentData> passedOver)
{
    // Objects of a different tournament are dropped, because they don't belong to the contest on
    // display.
    if (!isActive() || !passedOver || passedOver == _tournamentData
        || passedOver->tournamentId != _tournamentData->tournamentId)
        return;
    // The list is taken out of the old data, so a second call with the same data adds nothing
    // twice.
    auto names = std::exchange(passedOver->newFlyingObjects, nullptr);
    if (!names)
        return;
    // The objects passed over come first: [a] passed over and [b] in the current data give [a, b].
    if (_tournamentData->newFlyingObjects)
        names->append(*_tournamentData->newFlyingObjects);
    _tournamentData->newFlyingObjects = names;
}

void SlotRoomAceTournamentPm::updateTournamentData(Ref<AceTournamentData> data, bool fromSpin)
{
    lastDataTime = CoreUtils::getTimer2();
    // Remembers the current id before it can be replaced. isOfEarlierTournament() relies on this
    // to recognize late answers.
    if (isActive() && !_heldTournamentIds->contains(_tournamentData->tournamentId))
        _heldTournamentIds->push(_tournamentData->tournamentId);
    // If the previous spin's data is still waiting, the new data replaces it, and its flying
    // objects go to the current data.
    if (fromSpin)
        return keepFlyingObjectsOf(std::exchange(tournamentDataFromSpin, data));
    // Set before the next call, because keepFlyingObjectsOf() moves the objects of the waiting
    // spin into _tournamentData. The signal comes last, so that listeners find the complete data.
    _tournamentData = data;
    keepFlyingObjectsOf(std::exchange(tournamentDataFromSpin, nullptr));
    _newDataArrived->dispatch();
}

void SlotRoomAceTournamentPm::visuallyUpdateAfterSpin()
{
    // Null if a newer answer has already taken the place of the spin's data. Emptying the field
    // ensures that one spin's data is shown once.
    auto ofSpin = std::exchange(tournamentDataFromSpin, nullptr);
    if (!isActive() || !ofSpin)
        return;
    if (isOfEarlierTournament(ofSpin))
        return keepFlyingObjectsOf(ofSpin);
    _tournamentData = ofSpin;
    _newDataArrived->dispatchInTurns();
}

// Creating a request has a side effect: the caught objects move from the pending list into it. The
// result must therefore be sent, or these objects are not reported. When null is returned, the
// pending list is left untouched.
Ref<AceTournamentDataRequest> SlotRoomAceTournamentPm::getAceTournamentRequest()
{
    if (!isActive() || _tournamentData->watchMode || _tournamentData->closed)
        return nullptr;
    auto names = make<List<Text>>();
    for (auto& caught : presentIn(_pendingServerFlyingObjects))
        names->push(caught->programName);
    _pendingServerFlyingObjects = make<List<Ref<AceTournamentFlyingObjectDefinition>>>();
    return make<AceTournamentDataRequest>(_tournamentData->tournamentId, names);
}

void SlotRoomAceTournamentPm::collectFlyingObjectsAndGetTournamentData()
{
    auto request = getAceTournamentRequest();
    if (!request)
        return;
    // Errors are ignored, because this request is repeated every few seconds, and each failure would open a popup.
    auto polling = DataPollingService::instance;
    // The number of answered spins is captured when the request is sent. If it was 4 then and is 5
    // when the answer arrives, a spin has come in between, and the answer is treated as outdated.
    auto onAnswer = [this, polling, spins = polling->spinsAnswered()](
                        Ref<AceTournamentData> data) { takeAnswer(data, polling->spinsAnswered() != spins); };
    make<OrvixRPC>(kAceFacade, "collectFlyingObjectsAndGetTournamentData", request, AnyFunction(this, onAnswer))
        ->ignoreErrors()
        ->call();
}

Ref<BaseOrvixRPCObject> SlotRoomAceTournamentPm::createDataPollingRequest()
{
    // Skips the poll while the last data is fresh. The request isn't even created then, so caught
    // objects stay pending for a later one.
    return millisSince(lastDataTime) < kFreshMs ? nullptr : getAceTournamentRequest();
}

bool SlotRoomAceTournamentPm::canAfford(Ref<AceTournamentBetLevelDefinition> level) const
{
    // The level must not be null. A balance equal to the bet is enough: 100 coins pay for a bet of
    // 100.
    return level->hasFreeEntry || UserPm::instance->userBalanceModel() >= level->joinBet;
}

bool SlotRoomAceTournamentPm::joinTournament(
    Ref<AceTournamentBetLevelDefinition> level, Function<void(Ref<AceTournamentJoinResponse>)> callback)
{
    // When false is returned, no request has been sent and the callback isn't called.
    if (!canAfford(level)) {
        InsufficientFundsHelper::showInsufficientFundsPopups("join_ace_tournament", "Coins");
        return false;
    }
    _lastBetLevelDefinition = level;

    auto request = make<AceTournamentJoinRequest>(tournamentDefinitionId, level->joinBet, false, level->hasFreeEntry);
    auto onAnswer = [this, request, callback](Ref<AceTournamentJoinResponse> answer) {
        // The level is found by the bet of this request, because the player may have asked for
        // another level since. Updating hasFreeEntry matters to canAfford(), which would otherwise
        // go on counting an entry that has been used.
        for (auto& each : presentIn(tournamentDefinition()->betLevels))
            if (each->joinBet == request->joinBet)
                each->hasFreeEntry = answer->hasFreeEntry;
        callback(answer);
    };
    // The balance has to be updated even if the player has left the room.
    auto takeBalance = [](Ref<AceTournamentJoinResponse> answer) {
        // Without tournament data the join was refused, and the balance is left as it is.
        if (answer->tournamentData)
            CoinLedger::takeBalance(answer->newBalance, answer);
    };
    make<OrvixRPC>(kAceFacade, "joinTournament", request)
        ->addCallback({lasting(this), takeBalance})
        ->addCallback({this, onAnswer})
        ->call();
    return true;
}
