#pragma once

#include "v00/ui/table/TableSounds.h"

class BlackjackGameStatus;
class BlackjackRoomSignals;

// By itself it asks for the bets when a game opens.
class BlackjackSounds : public TableSounds {
    CLASS()
public:
    // Null outside its room.
    static inline Ref<BlackjackSounds> instance;

    BlackjackSounds() : TableSounds("Blackjack_") {}
    void init() override;
    void destroy() override;

    INJECT Ref<BlackjackRoomSignals> signals;

private:
    void onRoomFullyInitialized();
    void onGameStatusChanged(Ref<BlackjackGameStatus> status);
};
