#pragma once

#include "runtime/Runtime.h"

class SymbolLocation;

// What a machine wants to happen as one of its reels comes to rest.
class ReelStoppingActions : public Object {
    CLASS()
public:
    explicit ReelStoppingActions(int reelNumber, Text stopSound = nullptr)
        : reelNumber(reelNumber), stopSound(std::move(stopSound))
    {
    }

    int reelNumber;
    // A role of the room's sounds.
    Text stopSound;
    // Any list here carries the anticipation on to the next reel.
    Ref<List<Ref<SymbolLocation>>> anticipationHighlightSymbolLocations;
    Ref<List<Ref<SymbolLocation>>> stopAnimationSymbolLocations;
    bool shouldVibrateOnStop = false;
};
