#pragma once

#include "runtime/Runtime.h"

class IReelView;

// A group of reels that start and stop together and show the same lines of their strips, so that a wide symbol is never
// split.
class ReelsGroup : public Object {
    CLASS()
public:
    // Creates a group of these reels. The number of the first one determines the delays of the whole group.
    explicit ReelsGroup(Rest reels);

    PROPERTY Ref<IReelView> leadingReel() const;
    PROPERTY int ownerGroupNumber() const;
    bool isGroupLeadingReel(int reelNumber) const { return reelNumber == ownerGroupNumber(); }

    PROPERTY int length() const { return _reels->size(); }
    Ref<IReelView> getReel(int index) const;
    Ref<List<Ref<IReelView>>> getAllReels() const { return _reels; }
    Ref<List<int>> getReelNumbers() const;
    bool contains(int reelNumber) const { return getReelNumbers()->contains(reelNumber); }

    // A locked group doesn't spin and keeps its symbols.
    bool locked = false;

private:
    Ref<List<Ref<IReelView>>> _reels = make<List<Ref<IReelView>>>();
};
