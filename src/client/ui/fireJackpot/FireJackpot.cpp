/*
 * Finds a fire jackpot's rewards, checks that the progressive ones have a win popup, and pays a
 * won reward once. The check goes from validateWinPopups through each progressive reward to the
 * packages that may contain its popup. FireJackpot's methods here ask an aspect hook first, and an
 * answer from it replaces the normal result.
 */
#include "ui/fireJackpot/FireJackpot.h"

#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "pm/CoinLedger.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"

Ref<FireJackpotReward> FireJackpot::getRewardByProgramName(Text programName)
{
    if (auto replaced = notifyAspect<"FireJackpot.getRewardByProgramName", Ref<FireJackpotReward>>(this, programName))
        return *replaced;
    return firstIn(rewards, [&](const FireJackpotReward& reward) { return reward.programName == programName; });
}

void FireJackpot::validateWinPopups()
{
    if (notifyAspect<"FireJackpot.validateWinPopups">(this))
        return;
    Text missing = "";
    for (auto& reward : presentIn(getJackpotsAndBetProgressiveJackpots()))
        if (!isExistAndHaveLinkageForReward(reward))
            missing += reward->programName + " / ";
    if (missing)
        DebugMessagePopup::showSmallPopup("Missing Win Popup for rewards: " + missing);
}

Ref<List<Ref<FireJackpotReward>>> FireJackpot::getJackpotsAndBetProgressiveJackpots()
{
    if (auto replaced = notifyAspect<"FireJackpot.getJackpotsAndBetProgressiveJackpots", Value>(this))
        return listOf<FireJackpotReward>(*replaced);
    // Keeps bet progressive and player progressive rewards alike, since both derive from
    // ProgressiveFireJackpotReward. For other types the cast gives null, which leaves them out.
    return allIn(
        rewards, [](FireJackpotReward& reward) { return dynamic_cast<ProgressiveFireJackpotReward*>(&reward); });
}

bool FireJackpot::isExistAndHaveLinkageForReward(Ref<FireJackpotReward> reward)
{
    if (auto replaced = notifyAspect<"FireJackpot.isExistAndHaveLinkageForReward", bool>(this, reward))
        return *replaced;
    // For the reward's and the jackpot's own popup packages, it is enough that they are named. The
    // room's package has other uses too, so it must really contain the popup.
    return isExistAndHaveLinkage(reward->winPopupPakUrl, false) || isExistAndHaveLinkage(winPopupPakUrl, false)
        || isExistAndHaveLinkage(roomPakUrl, true);
}

bool FireJackpot::isExistAndHaveLinkage(Text pakUrl, bool mustExportPopup)
{
    if (auto replaced = notifyAspect<"FireJackpot.isExistAndHaveLinkage", bool>(this, pakUrl, mustExportPopup))
        return *replaced;
    if (!pakUrl || !mustExportPopup)
        return bool(pakUrl);
    // A package that the library doesn't return counts as one without the popup.
    auto pak = RaraPakLibrary::getLibrary(pakUrl);
    return pak && pak->containsLinkageItem(WIN_POPUP_FQDN);
}

void FireJackpotRewardData::credit()
{
    // The exchange sets the flag and returns its old value, so only the first call reaches the
    // ledger. The flag is already set while the amount is credited.
    if (!std::exchange(_isCredited, true))
        CoinLedger::credit(winAmount, Ref(this), CoinLedger::Show::Later);
}

Ref<List<Ref<ProgressiveJackpotData>>> FireJackpotSpinData::getBetProgressiveJackpots() const
{
    return allIn(progressiveJackpots, [](const ProgressiveJackpotData& data) {
        return data.model == ApplicationFireJackpotPm::FIRE_JACKPOT_BET_PROGRESSIVE_MODEL;
    });
}
