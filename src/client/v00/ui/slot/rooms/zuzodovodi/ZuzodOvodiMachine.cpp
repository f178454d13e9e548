/*
 * Gives reels a special stop when enough chili symbols have landed, and plays the chili symbols
 * when a spin wins the chili jackpot. The threshold rises from reel to reel, and the three tests
 * share isChiliOnReel, which looks at the reels manager's spin result. The jackpot is known here
 * by its name, which is used both to validate its rewards at the start and to look it up after a
 * win.
 */
#include "v00/ui/slot/rooms/zuzodovodi/ZuzodOvodiMachine.h"

#include "common/utils/ListSearch.h"
#include "data/slot/SymbolId.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotValidationHelper.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/rooms/mechanic/JackpotSymbolsTask.h"

static constexpr const char* kChiliJackpot = "CHILI_CRAZY_JACKPOT";

static Ref<SymbolId> chili() { return SymbolId::getByName("CHILI"); }

Ref<List<Text>> ZuzodOvodiRoom::FIRE_JACKPOT_REWARD_NAMES()
{
    return make<List<Text>>(std::vector<Text>{"MINI", "MINOR", "MAJOR", "GRAND"});
}

void SlotRoomManagerZuzodOvodi::initFireJackpotRelated()
{
    if (notifyAspect(machine.hook("initFireJackpotRelated")))
        return;
    // Runs before the base class sets up the jackpot, so the names of the rewards are checked
    // first.
    FireJackpotValidationHelper::validate(kChiliJackpot, ZuzodOvodiRoom::FIRE_JACKPOT_REWARD_NAMES());
    MechanicRoomManager::initFireJackpotRelated();
}

// ---- The reels ----

bool ReelsManagerZuzodOvodi::isSpecialReel(int reelNumber)
{
    // Enough chilis aren't sufficient on the last reel: the spin must also have anticipation.
    if (reelNumber == LAST_REEL)
        return getChiliOnLastReelLocations() && isSpinHasAnticipation();
    // The tests return a list or null, and a list means yes. Reels other than the first and the
    // last take the test of the second.
    return bool(reelNumber == 0 ? getChiliOnFirstReelLocations() : getChiliOnSecondReelLocations());
}

Ref<SymbolLocations> ReelsManagerZuzodOvodi::getChiliOnFirstReelLocations()
{
    if (auto replaced = notifyAspect<Ref<SymbolLocations>>(machine.hook("getChiliOnFirstReelLocations")))
        return *replaced;
    return isChiliOnReel(0, 1);
}

Ref<SymbolLocations> ReelsManagerZuzodOvodi::getChiliOnSecondReelLocations()
{
    if (auto replaced = notifyAspect<Ref<SymbolLocations>>(machine.hook("getChiliOnSecondReelLocations")))
        return *replaced;
    return isChiliOnReel(1, 3);
}

Ref<SymbolLocations> ReelsManagerZuzodOvodi::getChiliOnLastReelLocations()
{
    if (auto replaced = notifyAspect<Ref<SymbolLocations>>(machine.hook("getChiliOnLastReelLocations")))
        return *replaced;
    return isChiliOnReel(2, 6);
}

// Returns the cells only if there are enough of them, otherwise null. For the second reel, which
// needs 3, two chilis give null and three give the list. An empty list is thus never returned for
// the thresholds used here, 1, 3 and 6.
Ref<SymbolLocations> ReelsManagerZuzodOvodi::isChiliOnReel(int reelNumber, int symbolCount)
{
    if (auto replaced = notifyAspect<Ref<SymbolLocations>>(machine.hook("isChiliOnReel"), reelNumber, symbolCount))
        return *replaced;
    auto cells = ReelsManagerUtils::findSymbolsLeftToReel(_spinResult, chili(), reelNumber, true);
    return cells->size() >= symbolCount ? cells : nullptr;
}

// ---- The jackpot ----

void RegularSpinHandlerZuzodOvodi::playJackpotSymbols()
{
    if (notifyAspect(machine.hook("playJackpotSymbols")))
        return;
    auto won = SlotRoomFireJackpotPm::instance->fireJackpotSpinData();
    auto jackpot = SlotRoomFireJackpotPm::instance->getFireJackpotByName(kChiliJackpot);
    // Without jackpot data for the spin, or if the room doesn't know this jackpot, there is
    // nothing to play.
    if (!won || !jackpot)
        return;
    for (auto& reward : presentIn(won->winningRewards))
        if (reward->fireJackpotId == jackpot->id)
            JackpotSymbolsTask::playSymbols(
                SpinResultUtils::findSymbolLocationsForSymbolId(currentSpinResult(), chili()));
}
