/*
 * Keeps the fire jackpots of the current slot room together with the data of the last spin, and
 * answers searches in both. The login response replaces the jackpots and clears the spin data. A
 * spin response replaces the spin data and, if it has any, passes the bet's progressive jackpots
 * on and finally dispatches the update signal. Both responses send their progressive jackpots
 * through publish(), which adds the seeds before the shared list is updated. The searches first
 * ask an aspect hook that carries their own name, and an answer from it replaces the built-in
 * result.
 */
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "pm/NewTotalBetManager.h"
#include "pm/ProgressiveJackpotsPm.h"
#include "pm/UserPm.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/features/firejackpot/DefaultFireJackpotZedHelper.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"

static constinit Log logger(SlotRoomFireJackpotPm::record);

using Application = ApplicationFireJackpotPm;

void SlotRoomFireJackpotPm::destroy()
{
    logger.info("#$# Destroying");
    // Rewards are credited while they are displayed. A player who leaves the room may have ended that early.
    bool hasWon = _fireJackpotSpinData && !presentIn(_fireJackpotSpinData->winningRewards).empty();
    if (hasWon && ApplicationGameView::currentView() == ApplicationGameView::BackToLobby)
        UserPm::instance->updateUserBalanceFromServer();
    instance = nullptr;
}

void SlotRoomFireJackpotPm::onRoomLoginResponse(Ref<SlotRoomLoginResponse> response)
{
    // Otherwise the wins from before this login would still be found as wins of the last spin.
    _fireJackpotSpinData = nullptr;
    // Must be stored before publish() is called, because the seeds are added only for jackpots
    // that getFireJackpotByName() finds in this list.
    _fireJackpots = response->fireJackpots;
    for (auto& jackpot : presentIn(_fireJackpots))
        publish(jackpot->progressiveJackpots);
}

void SlotRoomFireJackpotPm::onSpinResponse(Ref<SpinResponse> response)
{
    // Null is stored too, so a spin without fire jackpot data clears the wins of the spin before
    // it. The signal isn't dispatched in that case.
    auto data = _fireJackpotSpinData = response->fireJackpotSpinData;
    if (!data)
        return;
    Application::instance->updateBetProgressiveData(data->getBetProgressiveJackpots());
    publish(data->progressiveJackpots);
    // Listeners are told last, so they find the new spin data and the seeded amounts already in
    // place.
    _fireJackpotUpdated->dispatch(data);
}

void SlotRoomFireJackpotPm::publish(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots)
{
    // The seeds come first, so that the list handed on in the next step already contains them.
    updatePlayerProgressiveJackpots(progressiveJackpots);
    ProgressiveJackpotsPm::instance->updateList(progressiveJackpots);
}

void SlotRoomFireJackpotPm::updatePlayerProgressiveJackpots(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots)
{
    // This hook answers with a plain bool: true means that it has done the whole job and no seed
    // is added here.
    if (notifyAspect<"SlotRoomFireJackpotPm.updatePlayerProgressiveJackpots">(this, progressiveJackpots))
        return;
    for (auto& data : presentIn(progressiveJackpots)) {
        if (data->model != Application::FIRE_JACKPOT_PLAYER_PROGRESSIVE_MODEL)
            continue;
        auto jackpot = getFireJackpotByName(Application::extractFireJackpotNameFromProgressiveData(data));
        Text rewardName = Application::extractRewardNameFromProgressiveData(data);
        // The seed depends on the total bet at the moment the response is handled. A reward of
        // another type, or a jackpot that the room doesn't have, leaves the data unchanged.
        if (jackpot && as<PlayerProgressiveJackpotFireJackpotReward>(jackpot->getRewardByProgramName(rewardName)))
            data->addSeed(NewTotalBetManager::instance->totalBet());
    }
}

// ---- The jackpots ----

Ref<List<Ref<FireJackpot>>> SlotRoomFireJackpotPm::fireJackpots()
{
    // The searches below read _fireJackpots directly, so a list that this hook supplies changes
    // only what callers of this property see.
    return notifyAspect<"SlotRoomFireJackpotPm.fireJackpots", Ref<List<Ref<FireJackpot>>>>(this).value_or(
        _fireJackpots);
}

Ref<List<double>> SlotRoomFireJackpotPm::getFireJackpotIds()
{
    if (auto replaced = notifyAspect<"SlotRoomFireJackpotPm.getFireJackpotIds", Ref<List<double>>>(this))
        return *replaced;
    auto ids = make<List<double>>();
    for (auto& jackpot : presentIn(_fireJackpots))
        ids->push(jackpot->id);
    // Callers must check for null, since an empty list is never returned from here.
    return ids->isEmpty() ? nullptr : ids;
}

bool SlotRoomFireJackpotPm::isJackpotActive(Ref<FireJackpot> jackpot)
{
    // The condition asks whether the hook has answered, not what it answered, so a hook can also
    // return false.
    if (auto replaced = notifyAspect<"SlotRoomFireJackpotPm.isJackpotActive", bool>(this, jackpot))
        return *replaced;
    return bool(jackpot);
}

Ref<FireJackpot> SlotRoomFireJackpotPm::getFireJackpotById(double id)
{
    if (auto replaced = notifyAspect<"SlotRoomFireJackpotPm.getFireJackpotById", Ref<FireJackpot>>(this, id))
        return *replaced;
    // Unlike the search by name, this one doesn't ask isJackpotActive(), so an inactive jackpot
    // can still be found by its id.
    return firstIn(_fireJackpots, [&](const FireJackpot& jackpot) { return jackpot.id == id; });
}

Ref<FireJackpot> SlotRoomFireJackpotPm::getFireJackpotByName(Text programName)
{
    if (auto replaced = notifyAspect<"SlotRoomFireJackpotPm.getFireJackpotByName", Ref<FireJackpot>>(this, programName))
        return *replaced;
    // An inactive jackpot is passed over, and a later one with the same name can still be
    // returned.
    for (auto& jackpot : presentIn(_fireJackpots))
        if (jackpot->programName == programName && isJackpotActive(jackpot))
            return jackpot;
    return nullptr;
}

Ref<FireJackpot> SlotRoomFireJackpotPm::getFireJackpotByRewardData(Ref<FireJackpotRewardData> fireJackpotRewardData)
{
    if (auto replaced = notifyAspect<"SlotRoomFireJackpotPm.getFireJackpotByRewardData", Ref<FireJackpot>>(
            this, fireJackpotRewardData))
        return *replaced;
    return getFireJackpotById(fireJackpotRewardData->fireJackpotId);
}

Ref<FireJackpotConfiguration> SlotRoomFireJackpotPm::findJackpotConfigurationById(double fireJackpotId)
{
    if (auto replaced =
            notifyAspect<"SlotRoomFireJackpotPm.findJackpotConfigurationById", Ref<FireJackpotConfiguration>>(
                this, fireJackpotId))
        return *replaced;
    return _fireJackpotViewManager->findJackpotConfigurationById(fireJackpotId);
}

// ---- The symbols of the jackpots ----

Text SlotRoomFireJackpotPm::getZedSymbolName(Ref<FireJackpot> jackpot)
{
    if (auto replaced = notifyAspect<"SlotRoomFireJackpotPm.getZedSymbolName", Text>(jackpot))
        return *replaced;
    // The underscore after the id keeps the names apart: "ZED_4_" isn't the beginning of a symbol
    // name of jackpot 42, but "ZED_4" would be.
    return SymbolId::FireJackpotZed->symbolName + "_" + jackpot->id + "_";
}

Text SlotRoomFireJackpotPm::getFqdnOnRoomPakLoaded(Ref<FireJackpot> jackpot)
{
    if (auto replaced = notifyAspect<"SlotRoomFireJackpotPm.getFqdnOnRoomPakLoaded", Text>(this, jackpot))
        return *replaced;
    // For a room with the service name "foo", the clip looked for is BASE_FQDN followed by "_foo".
    Text ofRoom = Text(BASE_FQDN) + "_" + SlotRoomManager::instance->room()->serviceName;
    return _fqdn = ReelSymbolDefinitionFireJackpot::findClip(jackpot, ofRoom) ? ofRoom : BASE_FQDN;
}

// ---- The last spin ----

Ref<FireJackpotRewardData> SlotRoomFireJackpotPm::getWinningRewardForFireJackpot(Text fireJackpotProgramName)
{
    if (auto replaced =
            notifyAspect<"SlotRoomFireJackpotPm.getWinningRewardForFireJackpot", Ref<FireJackpotRewardData>>(
                this, fireJackpotProgramName))
        return *replaced;
    // There is no data before the first spin after a login, or if the last response contained
    // none.
    if (!_fireJackpotSpinData) {
        logger.debug("getWinningRewardForFireJackpot - no fireJackpotSpinData");
        return nullptr;
    }
    auto jackpot = getFireJackpotByName(fireJackpotProgramName);
    // If no jackpot has this name, the condition fails for every reward and the result is null.
    return firstIn(_fireJackpotSpinData->winningRewards,
        [&](const FireJackpotRewardData& reward) { return jackpot && reward.fireJackpotId == jackpot->id; });
}

Ref<List<Ref<FireJackpotRewardData>>>
SlotRoomFireJackpotPm::getWinningRewardsForFireJackpotProgramNameAndRewardProgramName(
    Text fireJackpotProgramName, Text rewardName)
{
    // The hook's answer is an untyped Value, which is turned into a typed list here.
    if (auto replaced =
            notifyAspect<"SlotRoomFireJackpotPm.getWinningRewardsForFireJackpotProgramNameAndRewardProgramName", Value>(
                this, fireJackpotProgramName, rewardName))
        return listOf<FireJackpotRewardData>(*replaced);
    auto jackpot = getFireJackpotByName(fireJackpotProgramName);
    // If the jackpot or the spin data is missing, the list is null and the condition below, which
    // dereferences the jackpot, never runs.
    auto wins = jackpot && _fireJackpotSpinData ? _fireJackpotSpinData->winningRewards : nullptr;
    return allIn(wins, [&](auto& win) { return win.fireJackpotId == jackpot->id && win.programName == rewardName; });
}

double SlotRoomFireJackpotPm::getBetProgressiveJackpotWinSoFar(Text fireJackpotProgramName, Text rewardProgramName)
{
    if (auto replaced = notifyAspect<"SlotRoomFireJackpotPm.getBetProgressiveJackpotWinSoFar", double>(
            this, fireJackpotProgramName, rewardProgramName))
        return *replaced;
    // Only the last spin's data is searched, not the amounts from the login, so the result is -1
    // until a spin has delivered some.
    if (_fireJackpotSpinData)
        for (auto& data : presentIn(_fireJackpotSpinData->progressiveJackpots))
            if (Application::extractFireJackpotNameFromProgressiveData(data) == fireJackpotProgramName
                && Application::extractRewardNameFromProgressiveData(data) == rewardProgramName)
                return data->prizeAmount;
    return -1;
}

Ref<Signal<Ref<FireJackpotSpinData>>> SlotRoomFireJackpotPm::fireJackpotUpdated()
{
    // onSpinResponse() dispatches the member itself, so a different signal from the hook isn't
    // dispatched by this class.
    return notifyAspect<"SlotRoomFireJackpotPm.fireJackpotUpdated", Ref<Signal<Ref<FireJackpotSpinData>>>>(this)
        .value_or(_fireJackpotUpdated);
}
