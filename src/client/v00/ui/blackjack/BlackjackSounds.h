#pragma once

#include "v00/ui/table/TableSounds.h"

class BlackjackGameStatus;
class BlackjackRoomSignals;

// Plays the sounds of the blackjack room, and asks for bets whenever a game begins.
class BlackjackSounds : public TableSounds {
    CLASS()
public:
    // The current room's instance, or null outside a blackjack room.
    static inline Ref<BlackjackSounds> instance;

    BlackjackSounds() : TableSounds("Blackjack_") {}
    void init() override;
    void destroy() override;

    INJECT Ref<BlackjackRoomSignals> signals;

private:
    void onRoomFullyInitialized();
    void onGameStatusChanged(Ref<BlackjackGameStatus> status);
};
