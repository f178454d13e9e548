#pragma once

#include "runtime/Runtime.h"

class SymbolLocation;

// Effects that a machine requests for the moment in which one of its reels stops.
class ReelStoppingActions : public Object {
    CLASS()
public:
    explicit ReelStoppingActions(int reelNumber, Text stopSound = nullptr)
        : reelNumber(reelNumber), stopSound(std::move(stopSound))
    {
    }

    int reelNumber;
    // The role of the sound to play when the reel stops, or null.
    Text stopSound;
    // The symbols to highlight while the next reel still spins. If this isn't null, even if the list is empty, the next
    // reel spins longer to raise the suspense (anticipation).
    Ref<List<Ref<SymbolLocation>>> anticipationHighlightSymbolLocations;
    Ref<List<Ref<SymbolLocation>>> stopAnimationSymbolLocations;
    bool shouldVibrateOnStop = false;
};
