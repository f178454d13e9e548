/*
 * Builds a group from a variable list of reels and lets the first one speak for all of them.
 */
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"

#include "v00/ui/slot/reels/reelView/ReelView.h"
#include "v00/ui/slot/reels/reelView/SlotReelViewBase.h"

ReelsGroup::ReelsGroup(Rest reels)
{
    for (auto& given : reels->items())
        _reels->push(given.as<IReelView>());
    // An empty group is refused because leadingReel() relies on a first reel, and null entries
    // because the other methods call each reel unchecked.
    if (_reels->isEmpty() || _reels->contains(nullptr))
        throw Error("Group must be given IReelView objects");
}

Ref<IReelView> ReelsGroup::leadingReel() const { return _reels->first(); }

int ReelsGroup::ownerGroupNumber() const { return leadingReel()->reelNumber(); }

Ref<IReelView> ReelsGroup::getReel(int index) const { return _reels[index]; }

Ref<List<int>> ReelsGroup::getReelNumbers() const
{
    auto numbers = make<List<int>>();
    for (auto reel : _reels)
        numbers->push(reel->reelNumber());
    return numbers;
}
