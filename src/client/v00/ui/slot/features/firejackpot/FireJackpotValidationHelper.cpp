/*
 * Compares the rewards of the room's jackpots with the names that a machine says it can present.
 * Unknown names are gathered first, so that one message lists them all.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotValidationHelper.h"

#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/ListSearch.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"

// Each jackpot with the given program name is checked. If none has it, nothing is gathered and the
// result is true.
bool FireJackpotValidationHelper::validate(Text programName, Ref<List<Text>> rewardNames)
{
    auto unknown = make<List<Text>>();
    for (auto& jackpot : presentIn(SlotRoomFireJackpotPm::instance->fireJackpots()))
        if (jackpot->programName == programName)
            for (auto& reward : presentIn(jackpot->rewards))
                if (!rewardNames->contains(reward->programName))
                    unknown->push(reward->programName);
    if (!unknown->isEmpty())
        DebugMessagePopup::showSmallPopup(
            "The machine does not present these rewards of " + programName + ": " + CollectionUtils::join(unknown));
    return unknown->isEmpty();
}
