/*
 * Searches lists of fire, rara and lingo jackpot records and updates a few of their values.
 * Lookups by id or name give null when nothing matches, while lookups by room give a list. The
 * methods credit and addSeed take effect once per object, guarded by a flag, and both
 * updateWinSoFar methods write a new win into the lobby records. The FireJackpot methods shown
 * here first call notifyAspect, which can take over the call and supply its result.
 */
#include "GameClock.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/slot/SpinResult.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "data/user/User.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"
#include "ui/fireJackpot/FireJackpot.h"

// The fire and lingo lobby lists share this filter. A jackpot without a list of room ids belongs
// to no room, so it is left out.
template <class T> static Ref<List<Ref<T>>> thoseInRoom(const Ref<List<Ref<T>>>& jackpots, double roomId)
{
    return allIn(jackpots, [&](const T& jackpot) { return jackpot.roomIds && jackpot.roomIds->contains(roomId); });
}

// ---- Fire jackpots ----

Ref<FireJackpotReward> FireJackpot::getRewardByProgramName(Text programName)
{
    if (notifyAspect<"FireJackpot.getRewardByProgramName">(this, programName))
        return replacedResult<Ref<FireJackpotReward>>();
    return firstIn(rewards, [&](const FireJackpotReward& reward) { return reward.programName == programName; });
}

void FireJackpot::validateWinPopups()
{
    if (notifyAspect<"FireJackpot.validateWinPopups">(this))
        return;
    // Names are joined with a trailing separator: if A and B lack a popup, the text is "A / B / ".
    // If none is missing it stays empty, and no message is shown.
    Text missing = "";
    for (auto& reward : presentIn(getJackpotsAndBetProgressiveJackpots()))
        if (!isExistAndHaveLinkageForReward(reward))
            missing += reward->programName + " / ";
    if (missing)
        DebugMessagePopup::showSmallPopup("Missing Win Popup for rewards: " + missing);
}

Ref<List<Ref<FireJackpotReward>>> FireJackpot::getJackpotsAndBetProgressiveJackpots()
{
    if (notifyAspect<"FireJackpot.getJackpotsAndBetProgressiveJackpots">(this))
        return listOf<FireJackpotReward>(replacedResult());
    // The cast serves as the test: it gives null for a reward of another type, which drops that
    // reward. The list keeps the base type, so callers must cast again to reach progressive
    // members.
    return allIn(
        rewards, [](FireJackpotReward& reward) { return dynamic_cast<ProgressiveFireJackpotReward*>(&reward); });
}

bool FireJackpot::isExistAndHaveLinkageForReward(Ref<FireJackpotReward> reward)
{
    if (notifyAspect<"FireJackpot.isExistAndHaveLinkageForReward">(this, reward))
        return replacedResult<bool>();
    // Goes from the most specific source to the most general: the reward, the jackpot, then the
    // room. For the first two an address is enough. The room's pak must really contain the popup,
    // and it is only looked up if both other addresses are empty.
    return isExistAndHaveLinkage(reward->winPopupPakUrl, false) || isExistAndHaveLinkage(winPopupPakUrl, false)
        || isExistAndHaveLinkage(roomPakUrl, true);
}

bool FireJackpot::isExistAndHaveLinkage(Text pakUrl, bool mustExportPopup)
{
    if (notifyAspect<"FireJackpot.isExistAndHaveLinkage">(this, pakUrl, mustExportPopup))
        return replacedResult<bool>();
    // Answers two cases at once: an empty address gives false, and a given address gives true if
    // the popup's presence need not be checked.
    if (!pakUrl || !mustExportPopup)
        return bool(pakUrl);
    auto pak = RaraPakLibrary::getLibrary(pakUrl);
    return pak && pak->containsLinkageItem(WIN_POPUP_FQDN);
}

void FireJackpotRewardData::credit()
{
    // The flag is set before the ledger is called, so a repeated call adds nothing: a win of 500
    // credited twice still adds 500 once.
    if (!std::exchange(_isCredited, true))
        CoinLedger::credit(winAmount, Ref(this), CoinLedger::Show::Later);
}

Ref<List<Ref<ProgressiveJackpotData>>> FireJackpotSpinData::getBetProgressiveJackpots() const
{
    return allIn(progressiveJackpots, [](const ProgressiveJackpotData& data) {
        return data.model == ApplicationFireJackpotPm::FIRE_JACKPOT_BET_PROGRESSIVE_MODEL;
    });
}

void ProgressiveJackpotData::addSeed(double totalBet)
{
    // The seed is a share of the bet and is added a single time. With a prize of 1000, a seed of
    // 0.5 and a bet of 200 the prize becomes 1100, and later calls leave it there, whatever their
    // bet.
    if (!std::exchange(_isSeeded, true))
        prizeAmount += seed * totalBet;
}

Ref<List<Ref<FireJackpotLobbyData>>> AppLoginFireJackpot::getFireJackpotsForRoom(double roomId) const
{
    return thoseInRoom(fireJackpots, roomId);
}

Ref<FireJackpotLobbyData> AppLoginFireJackpot::getFireJackpotById(double id) const
{
    return firstIn(fireJackpots, [&](auto& jackpot) { return jackpot.id == id; });
}

Ref<FireJackpotLobbyData> AppLoginFireJackpot::getFireJackpotByProgramName(Text programName) const
{
    return firstIn(fireJackpots, [&](auto& jackpot) { return jackpot.fireJackpotProgramName == programName; });
}

void AppLoginFireJackpot::updateWinSoFar(Ref<ProgressiveJackpotData> progressiveJackpotData)
{
    Text name = ApplicationFireJackpotPm::extractFireJackpotNameFromProgressiveData(progressiveJackpotData);
    Text reward = ApplicationFireJackpotPm::extractRewardNameFromProgressiveData(progressiveJackpotData);
    // Without a reward name no lobby record can be identified, so nothing is updated.
    if (reward.isNull())
        return;
    // Both names must agree, and only the first record that fits receives the new amount.
    auto fits = [&](auto& jackpot) { return jackpot.fireJackpotProgramName == name && jackpot.programName == reward; };
    if (auto jackpot = firstIn(fireJackpots, fits))
        jackpot->highestJackpotWinSoFar = progressiveJackpotData->prizeAmount;
}

// ---- Rara jackpots ----

bool RaraJackpotPlayer::isAppUser() const { return userId == UserPm::instance->user->id; }

// The start time itself already counts as started.
bool RaraJackpotData::started() const { return startTime <= GameClock::availableNow(); }

Ref<RaraJackpotPlayer> RaraJackpotData::appUser()
{
    // Only a hit is remembered. While the player is not in the list, each call searches again, so
    // a player who joins later is still found.
    if (!_appUser)
        _appUser = firstIn(players, [](auto& player) { return player.isAppUser(); });
    return _appUser;
}

Ref<RaraJackpotPlayer> RaraJackpotData::getPlayer(double userId) const
{
    return firstIn(players, [&](auto& player) { return player.userId == userId; });
}

Ref<OrvixRPCObject> RaraJackpotDefinition::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // Cleared before the base class reads the JSON, so that a pool from an earlier read of the
    // same object is not carried over.
    lastKnownPrizePool = 0;
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}

void RaraJackpotDataResponse::processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject)
{
    // The room comes from the request that this response answers. After a request of another type,
    // roomId stays as it was.
    if (auto request = as<RaraJackpotDataRequest>(requestObject))
        roomId = request->roomId;
}

// ---- Lingo jackpots ----

Ref<LingoJackpotSymbol> LingoJackpotData::getSymbol(Text symbolName) const
{
    return firstIn(symbols, [&](auto& symbol) { return symbol.name == symbolName; });
}

bool LingoJackpotData::isWin() const
{
    // Looks for a counterexample: a single symbol that is not fully matched makes this false. With
    // an empty list there is none, so the result is true.
    return !firstIn(symbols, [](auto& symbol) { return !symbol.isFullyMatched(); });
}

Ref<List<Ref<LingoJackpotData>>> LingoJackpotRoomLoginData::getJackpots(
    Ref<List<Ref<LingoJackpotRoomLoginData>>> loginData)
{
    auto jackpots = make<List<Ref<LingoJackpotData>>>();
    // Entries without jackpot data are skipped, so the result can be empty but is not null.
    for (auto& entry : presentIn(loginData))
        if (entry->jackpotData)
            jackpots->push(entry->jackpotData);
    return jackpots;
}

Ref<LingoJackpotSpinResultFeature> LingoJackpotSpinResultFeature::searchSpindResult(
    Ref<SpinResult> spinResult, double jackpotId)
{
    // The spin result must not be null, because its features are read without a check.
    return firstIn(listOf<LingoJackpotSpinResultFeature>(spinResult->getSpinResultFeatures()),
        [&](auto& feature) { return feature.jackpotId == jackpotId; });
}

Ref<List<Ref<LingoJackpotLobbyData>>> AppLoginLingoJackpot::getJackpotsForRoom(double roomId) const
{
    return thoseInRoom(_jackpots, roomId);
}

Ref<LingoJackpotLobbyData> AppLoginLingoJackpot::getJackpotById(double id) const
{
    return firstIn(_jackpots, [&](auto& jackpot) { return jackpot.id == id; });
}

Ref<LingoJackpotLobbyData> AppLoginLingoJackpot::getJackpotByProgramName(Text programName) const
{
    return firstIn(_jackpots, [&](auto& jackpot) { return jackpot.programName == programName; });
}

void AppLoginLingoJackpot::updateWinSoFar(double jackpotId, double winSoFar)
{
    // Unlike the fire version, this goes by id and updates every record that has it. An unknown id
    // changes nothing.
    for (auto& jackpot : presentIn(_jackpots))
        if (jackpot->id == jackpotId)
            jackpot->winSoFar = winSoFar;
}
