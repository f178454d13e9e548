/*
 * Keeps the state of one slot room: the machine's tables from the login response, the bet, the
 * current spin and the automatic spins. A paid spin goes through placeBet(), which takes the bet
 * at once, and then sendSpinRequest(), which counts the experience points ahead and sends the
 * message. The server's answer either settles both amounts in onSpinResponse() or has them
 * returned by takeBackSpin(). _unconfirmedBet and _unconfirmedScore carry these amounts between
 * the methods, and both outcomes reset them to zero. Questions about the bet go to the shared
 * NewTotalBetManager, unless a contest or the Mirtaz edition has its own rule.
 */
#include "v00/ui/slot/SlotMachinePm.h"

#include "Brand.h"
#include "GameSignals.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/acetournament/AceTournamentMessages.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/paytable/PayTable.h"
#include "data/slot/BetLine.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/ReelStripes.h"
#include "data/slot/ReelsSnapshotSize.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinMethod.h"
#include "data/slot/SpinResponse.h"
#include "data/slot/spinproperties/SpinProperties.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/NewTotalBetManager.h"
#include "pm/UserPm.h"
#include "pm/XpPromotionPm.h"
#include "services/slot/SlotRoomCommand.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "services/slot/messages/SpinRefusedMessage.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/application/ApplicationGameView.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/flow/GameMetaFeature.h"
#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"
#include "v00/ui/slot/starjackpot/SlotRoomRaraJackpotPm.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

static constinit Log logger(SlotMachinePm::record);

static constexpr const char* kSpinButtonInitRequest = "SlotSpinButton.InitRequest";
static constexpr double kAutoSpinAmounts[] = {15, 50, 100, 500, 1000};
static constexpr double kCoinsPerExperiencePoint = 10;

static Ref<NewTotalBetManager> ladder() { return NewTotalBetManager::instance; }

// The currency for bets in the Mirtaz edition.
static double energy() { return SharedMap::getValueOr("Mirtaz.energy", 0).toNumber(); }

template <class T> static Ref<T> firstNamed(const Ref<List<Ref<T>>>& list, const Text& name)
{
    return firstIn(list, [&](const T& item) { return item.name == name; });
}

// If two entries have the same name, the later one is used.
template <class T> static Ref<Map<Text, Ref<T>>> byName(const Ref<List<Ref<T>>>& list)
{
    auto map = make<Map<Text, Ref<T>>>();
    for (auto& item : presentIn(list))
        map->set(item->name, item);
    return map;
}

void SlotMachinePm::init()
{
    instance = this;
    // This is a single static callback and not a signal, so destroy() has to clear it, or it would
    // still point to the model of a closed room.
    SlotRoomCommand::onSpinResponseDispatchedToAllMessageHandlers = {
        this, &SlotMachinePm::onSpinResponseDispatchedToAllMessageHandlers};
    RaraClipSharedSignal::getSignal(kSpinButtonInitRequest)->add(this, &SlotMachinePm::onSpinButtonInitRequest);
}

void SlotMachinePm::destroy()
{
    logger.info("#$# Destroying");
    // A script may have left the room between a bet and its spin.
    CoinLedger::takeBackUnsentStakes(SlotRoomCommand::spinEndpoint);
    SlotRoomCommand::onSpinResponseDispatchedToAllMessageHandlers = nullptr;
    // The context removes this object's own listeners.
    _betChangedSignal = DestroyUtils::destroy(_betChangedSignal);
    _autoSpinsUpdated = DestroyUtils::destroy(_autoSpinsUpdated);
    // Only emptied, not destroyed like the signals above, because setAutoSpinsLeft() dispatches it
    // without a null check and may still be called after the room was left.
    _autoSpinsActivationChanged->removeAll();
    // From here on, code that compares `instance` with its own object, as sendSpinRequest() does,
    // can tell that the room is gone.
    instance = nullptr;
    // If the last spin wasn't answered, it may never have reached the server.
    if (ApplicationGameView::currentView() == ApplicationGameView::BackToLobby)
        userPm->updateUserData(userPm->userScore() - _unconfirmedScore, -1, true, false);
}

// Passes a clip that announces itself on the shared signal to the spin button. The room's main
// stage must already exist at that time.
void SlotMachinePm::onSpinButtonInitRequest(Value clip)
{
    SlotRoomManager::instance->slotMainStage()->spinButton()->initByRaraClip(clip.as<RaraClip>());
}

// ---- The machine ----

void SlotMachinePm::onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response)
{
    // Comes first because the room's id is read from the stored state.
    setRoomState(response->roomState);
    _roomId = _roomState->roomId;
    // The lookups by name search the stored lists, so each list has to be assigned before its
    // first lookup.
    _payTables = response->payTables;
    _payTable = findPayTableByName("Default");
    _betLineGroups = response->betLineGroups;
    _reelsSnapshotSizes = response->reelsSnapshotSizes;
    _defaultBetLines = getBetLinesByName(BetLineGroup::DEFAULT_BET_LINE_GROUP_NAME);
    takeSpinMethod(response->spinMethod);
    _reelStripes = byName(response->reelStripes);
    takeSpinProperties(response->spinPropertiesList);
    // Equal numbers mean that no level was gained, so nothing is celebrated until a spin makes
    // them differ.
    _levelNumberBeforeSpin = _levelNumberAfterSpin = userPm->levelNumber();
    resetControls();
}

void SlotMachinePm::resetControls()
{
    ladder()->betChanged()->add(this, &SlotMachinePm::onBetChanged);
    _fastPlay = _autoSpinActive = false;
    _autoSpinsLeft = 0;
    _autoSpinsUpdated = make<Signal<>>();
    // The mode is derived from the ladder, so a player who enters with the highest bet selected
    // counts as having chosen it.
    updateMaxBetMode();
    if (!Brand::Mirtaz->isActive())
        GameSignals::instance->leveledUp->add(this, &SlotMachinePm::onLeveledUp);
}

void SlotMachinePm::takeSpinMethod(Text name)
{
    try {
        // If from() throws, the assignment doesn't take place and _spinMethod keeps its earlier
        // value, which is null in a new model.
        _spinMethod = SpinMethod::from(name);
    } catch (const Error& error) {
        // The room can be played without this setting.
        logger.error("Unknown spin method: {0}", error.message());
    }
}

// Builds a new map instead of merging, so a name that is missing from the new list can't be found
// any more.
void SlotMachinePm::takeSpinProperties(Ref<List<Ref<SpinProperties>>> list) { _spinProperties = byName(list); }

Ref<PayTable> SlotMachinePm::findPayTableByName(Text name) { return firstNamed(_payTables, name); }

Ref<List<Ref<BetLine>>> SlotMachinePm::getBetLinesByName(Text name)
{
    auto group = firstNamed(_betLineGroups, name);
    return group ? group->betLines : nullptr;
}

Ref<ReelStripes> SlotMachinePm::getReels(Text name) { return _reelStripes ? _reelStripes->get(name) : nullptr; }

// Before the login response this is an empty list and not null, so that callers can iterate over
// it at once.
Ref<List<Text>> SlotMachinePm::reelStripesNames() { return _reelStripes ? _reelStripes->keys() : make<List<Text>>(); }

Ref<SpinProperties> SlotMachinePm::getSpinPropertiesByName(Text name)
{
    return _spinProperties ? _spinProperties->get(name) : nullptr;
}

Ref<ReelsSnapshotSize> SlotMachinePm::getReelSnapshotSizeByName(Text name)
{
    return firstNamed(_reelsSnapshotSizes, name);
}

// ---- The bet ----

double SlotMachinePm::totalBet() { return ladder()->totalBet(); }
bool SlotMachinePm::canBetLowerCoins() { return ladder()->canBetLowerCoins(); }
bool SlotMachinePm::canBetHigherCoins() { return ladder()->canBetHigherCoins(); }
void SlotMachinePm::changeBetUp() { ladder()->changeBetUp(); }
void SlotMachinePm::changeBetDown() { ladder()->changeBetDown(); }
void SlotMachinePm::changeBetToFitUserBalance() { ladder()->changeBetToFitUserBalance(); }

void SlotMachinePm::changeToMaxBet()
{
    if (!ContestHelper::isContestActive())
        ladder()->changeToMaxBet();
}

// Asks three sources in a fixed order. A contest comes first, because its spins cost nothing and
// the balance doesn't matter. The Mirtaz edition then asks the shared map, where a missing value
// counts as true. Otherwise the bet manager decides.
bool SlotMachinePm::isBetPossible()
{
    if (ContestHelper::isContestActive())
        return true;
    if (Brand::Mirtaz->isActive())
        return SharedMap::getValueOr("Mirtaz.isBetPossibleByEnergy", true).to<bool>();
    return ladder()->isBetPossible();
}

bool SlotMachinePm::isBetFixed() { return ContestHelper::isContestActive() || ladder()->isTransientTotalBet(); }

void SlotMachinePm::onBetChanged(double totalBet)
{
    updateMaxBetMode();
    _betChangedSignal->dispatch(totalBet);
}

void SlotMachinePm::updateMaxBetMode() { _maxBetMode = !canBetHigherCoins() && !ContestHelper::isContestActive(); }

// Relies on _maxBetMode having been computed before the level rose. Recomputing it here would give
// false as soon as the new level allows a higher bet, and the bet would no longer follow the
// level.
void SlotMachinePm::onLeveledUp()
{
    if (_maxBetMode)
        changeToMaxBet();
}

// ---- The spin ----

void SlotMachinePm::setRoomState(Ref<RoomState> state)
{
    _roomState = state;
    // Free spins can be a gift on a machine where the player has never spun. They keep the bet of the first one.
    if (auto freeSpins = state->freeSpinsData; freeSpins && !state->spinData) {
        // Adds the data to the state object itself, so other holders of the state see it too. If
        // the free spins carry a spin with a bet of 200, the total bet becomes 200; if they carry
        // none, the currently selected bet is used.
        state->spinData = make<SpinData>();
        state->spinData->totalBet = freeSpins->spinData ? freeSpins->spinData->totalBet : totalBet();
    }
}

bool SlotMachinePm::isRespinRequiredByCurrentRoomState()
{
    return _roomState && !_roomState->wasLastSpinAcknowledged();
}

void SlotMachinePm::placeBet()
{
    // The count drops when the spin is paid for and not when it is answered. Going from 1 to 0
    // also ends the automatic spins.
    if (_autoSpinsLeft > 0)
        setAutoSpinsLeft(_autoSpinsLeft - 1);
    if (Brand::Mirtaz->isActive()) {
        // Takes less than the bet if the player has too little energy.
        double before = energy();
        SharedMap::invoke("Mirtaz.deductEnergyByTotalBet", make<Array>());
        // Measures what was really taken, so that a refusal returns exactly that. With 30 energy
        // and a bet of 50, energy falls to 0 and the unconfirmed bet is 30.
        _unconfirmedBet = before - energy();
        return;
    }
    if (ContestHelper::isContestActive())
        return;
    // Has to be noted before predictScore() raises the score, or a level gained by this spin
    // wouldn't show as a difference.
    _levelNumberBeforeSpin = userPm->levelNumber();
    _unconfirmedBet = totalBet();
    CoinLedger::stake(_unconfirmedBet, SlotRoomCommand::spinEndpoint);
}

// Sends the request for a spin whose bet, if it has one, placeBet() has already taken. The message
// is built first, so it carries the level from before the predicted points. Listeners then get the
// message before it is sent.
void SlotMachinePm::sendSpinRequest(bool newSpinSession, bool freeSpins)
{
    // A level reached by the session's last spin was already celebrated with that spin's result.
    if (!newSpinSession && !freeSpins)
        _levelNumberBeforeSpin = _levelNumberAfterSpin;
    Ref<SlotMachineSpinRequestMessage> message;
    turn([&] { message = createSpinRequestMessage(); });
    if (!message) {
        // The bet is placed and the reels are spinning, which a refused spin undoes.
        dispatchMessage(make<SpinRefusedMessage>());
        return;
    }
    slotRoomSignals->beforeDispatchingSpinRequest()->dispatchInTurns(message, freeSpins, newSpinSession);
    // A listener may have left the room.
    if (instance != this)
        return;
    // Follow-up spins, free spins and contest spins add no predicted points, so there are none to
    // take back if one of them is refused.
    if (newSpinSession && !freeSpins && !ContestHelper::isContestActive())
        turn([this] { predictScore(); });
    // A free spin also has a result that the balance must not reveal yet.
    CoinLedger::stake(0, SlotRoomCommand::spinEndpoint);
    dispatchMessage(message);
}

Ref<SlotMachineSpinRequestMessage> SlotMachinePm::createSpinRequestMessage()
{
    // An id of -1 stands for "no active tournament".
    double tournamentId = slotRoomTournamentPm->isTournamentActive() ? slotRoomTournamentPm->tournamentId() : -1;
    auto message = make<SlotMachineSpinRequestMessage>(userPm->user->id, _roomId, totalBet(), tournamentId,
        SlotRoomRaraJackpotPm::instance->requestRaraJackpotId(), userPm->levelNumber(),
        SlotRoomFireJackpotPm::instance->getFireJackpotIds(),
        SlotRoomBetLeaderboardPm::instance->getBetLeaderboardRequest());
    if (auto aceTournament = SlotRoomAceTournamentPm::instance; aceTournament->isActive())
        if (auto request = aceTournament->getAceTournamentRequest())
            message->addRequestExtraData(request);
    return message;
}

// Updates the experience bar at once. The server's response corrects it if necessary.
void SlotMachinePm::predictScore()
{
    auto promotion = xpPromotionPm ? xpPromotionPm->xpPromotion() : nullptr;
    // Rounds up before the promotion is applied: a bet of 125 gives 12.5, rounded to 13 points,
    // and a factor of 2 makes that 26.
    _unconfirmedScore = std::ceil(totalBet() / kCoinsPerExperiencePoint) * (promotion ? promotion->factor() : 1);
    userPm->updateUserData(userPm->userScore() + _unconfirmedScore, -1, false, false);
    // Read after the score was raised, because the new points can bring the next level. The visual
    // update below depends on this comparison.
    _levelNumberAfterSpin = userPm->levelNumber();
    userPm->updateVisualUserScore(isLevelAdvancedOnLastSpin(), true);
}

// Clears each amount while reading it, so that a second call returns neither energy nor points
// again. Coins go back through the ledger, but energy was taken by a script function and has to be
// returned by one.
void SlotMachinePm::takeBackSpin()
{
    double bet = std::exchange(_unconfirmedBet, 0);
    CoinLedger::showOutcome();
    CoinLedger::takeBackStake(SlotRoomCommand::spinEndpoint);
    if (bet > 0 && Brand::Mirtaz->isActive())
        SharedMap::invoke("Mirtaz.addToEnergy", arrayOf(bet, nullptr));
    if (double score = std::exchange(_unconfirmedScore, 0)) {
        userPm->updateUserData(userPm->userScore() - score, -1, false, false);
        userPm->updateVisualUserScore();
    }
    // The predicted points may have brought a level that is now lost again, so both numbers start
    // afresh from the current level.
    _levelNumberBeforeSpin = _levelNumberAfterSpin = userPm->levelNumber();
}

void SlotMachinePm::onSpinResponse(Ref<SpinResponse> response)
{
    // The answer settles both amounts, so they are dropped and not returned. Otherwise destroy()
    // would subtract points that already count.
    _unconfirmedBet = _unconfirmedScore = 0;
    setRoomState(response->roomState);
    _news = constantsOf<GameMetaFeature>();
    // The player's model has already handled this response, so this replaces the predicted level
    // with the confirmed one.
    _levelNumberAfterSpin = userPm->levelNumber();
    // A response without a list leaves the current properties in force.
    if (response->spinPropertiesList)
        takeSpinProperties(response->spinPropertiesList);
}

void SlotMachinePm::onSpinResponseDispatchedToAllMessageHandlers(Ref<SpinResponse> response)
{
    slotRoomSignals->spinResultArrived()->dispatch(response->roomState);
}

// ---- Automatic spins ----

double SlotMachinePm::getAutoSpinAmount(int index)
{
    // Valid indexes run from 0, which gives 15, to 4, which gives 1000; -1 and 5 throw.
    // std::ssize() is signed, so a negative index is compared correctly.
    if (index < 0 || index >= std::ssize(kAutoSpinAmounts))
        throw RangeError(Text("There is no amount of automatic spins at ") + index);
    return kAutoSpinAmounts[index];
}

// The count alone decides whether automatic spins are active, so a positive value also ends a
// pause. If they are paused with 20 left, setting 19 turns them on and dispatches both signals;
// setting 18 after that dispatches only autoSpinsUpdated().
void SlotMachinePm::setAutoSpinsLeft(double count)
{
    _autoSpinsLeft = count;
    if (std::exchange(_autoSpinActive, count > 0) != (count > 0))
        _autoSpinsActivationChanged->dispatch();
    // Popups of a room that has been left may still stop them.
    if (_autoSpinsUpdated)
        _autoSpinsUpdated->dispatch();
}

void SlotMachinePm::stopAutoSpin()
{
    // Because the flag is cleared first, setAutoSpinsLeft() sees no change and doesn't report one.
    _autoSpinActive = false;
    setAutoSpinsLeft(0);
}

void SlotMachinePm::resumeAutoSpin()
{
    // Doesn't check that spins are left. Callers that don't know this use
    // resumeAutoSpinIfNeeded().
    _autoSpinActive = true;
    if (auto flow = RegularSpinHandlerBase::instance)
        flow->callForAutoSpinAfterDelay();
}

void SlotMachinePm::resumeAutoSpinIfNeeded()
{
    // If the player has started a spin in the meantime, that has already resumed them.
    if (_autoSpinsLeft > 0 && !_autoSpinActive)
        resumeAutoSpin();
}
