#pragma once

#include "v00/ui/table/TableSounds.h"

class RouletteCompleteBetReason;
class RouletteGameStatus;
class RouletteRoomSignals;

// Plays the sounds of the roulette room, and announces when bets can be placed and when the time for them is over.
class RouletteSounds : public TableSounds {
    CLASS()
public:
    // The current room's instance, or null outside a roulette room.
    static inline Ref<RouletteSounds> instance;

    RouletteSounds() : TableSounds("com.orvanta.roulette.sounds.") {}
    void init() override;
    void destroy() override;

private:
    void onRoomFullyInitialized();
    void onGameStatusChanged(Ref<RouletteGameStatus> status);
    void onNoMoreBets(Ref<RouletteCompleteBetReason> reason);

    INJECT Ref<RouletteRoomSignals> _signals;
};
