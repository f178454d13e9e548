#pragma once

#include "runtime/Runtime.h"

class IReelView;

// Reels that start and stop together and show the same lines of their strips, so that a wide symbol stays whole.
class ReelsGroup : public Object {
    CLASS()
public:
    // The first one leads: its number finds the group's delays.
    explicit ReelsGroup(Rest reels);

    PROPERTY Ref<IReelView> leadingReel() const;
    PROPERTY int ownerGroupNumber() const;
    bool isGroupLeadingReel(int reelNumber) const { return reelNumber == ownerGroupNumber(); }

    PROPERTY int length() const { return _reels->size(); }
    Ref<IReelView> getReel(int index) const;
    Ref<List<Ref<IReelView>>> getAllReels() const { return _reels; }
    Ref<List<int>> getReelNumbers() const;
    bool contains(int reelNumber) const { return getReelNumbers()->contains(reelNumber); }

    // It keeps its symbols through a spin.
    bool locked = false;

private:
    Ref<List<Ref<IReelView>>> _reels = make<List<Ref<IReelView>>>();
};
