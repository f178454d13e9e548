#pragma once

#include "data/lobby/Room.h"

// The bets that are possible at a table. A room offers several of these levels.
class RoomBetLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text displayName;
    RECEIVED Ref<List<double>> betAmounts;
    RECEIVED double maxTotalBetInGame = 0;
};

class BlackjackRoomBetLevel : public RoomBetLevel {
    CLASS()
};

class BaccaratRoomBetLevel : public RoomBetLevel {
    CLASS()
public:
    // Returns the bet level with this id, or null if there is none.
    static Ref<BaccaratRoomBetLevel> find(Ref<List<Ref<BaccaratRoomBetLevel>>> levels, double id);
};

class RouletteRoomBetLevel : public RoomBetLevel {
    CLASS()
public:
    static Ref<RouletteRoomBetLevel> find(Ref<List<Ref<RouletteRoomBetLevel>>> levels, double id);
};

class BlackjackRoom : public Room {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BlackjackRoomBetLevel>>> betLevels;

    Ref<BlackjackRoomBetLevel> getBetLevel(double id) const;
};

class BaccaratRoom : public Room {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BaccaratRoomBetLevel>>> betLevels;

    Ref<BaccaratRoomBetLevel> getBetLevel(double id) const { return BaccaratRoomBetLevel::find(betLevels, id); }
};

class RouletteRoom : public Room {
    CLASS()
public:
    RECEIVED Ref<List<Ref<RouletteRoomBetLevel>>> betLevels;
};

class VideoPokerRoom : public Room {
    CLASS()
};
