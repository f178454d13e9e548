/*
 * Carries the box game between client and server: a request names a box and the room, and the
 * response returns the whole game, whose levels list the boxes chosen in them, along with the
 * user.
 */
#pragma once

#include "data/app/CommandRequestMessage.h"

class BasicUser;

// A box that the player has opened.
class LuckyBox : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int boxNumber = 0;
    RECEIVED double winAmount = 0;

    // A box with a win amount of 0 is an opened box that won nothing.
    bool isWin() const { return winAmount > 0; }
};

class LuckyBoxLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int levelNumber = 0;
    RECEIVED Ref<List<Ref<LuckyBox>>> chosenBoxes;

    Ref<List<Ref<LuckyBox>>> getChosenBoxes() const { return chosenBoxes; }
};

// A game in which the player opens boxes, level by level.
class LuckyBoxGame : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int currentLevelNumber = 0;
    RECEIVED double winAmount = 0;
    // NYCRoomState keeps its spin session unfinished until this is true.
    RECEIVED bool gameOver = false;
    RECEIVED Ref<List<Ref<LuckyBoxLevel>>> levels;

    Ref<List<Ref<LuckyBoxLevel>>> getLevels() const { return levels; }
};

class LuckyBoxChooseBoxRequest : public CommandRequestMessage {
    CLASS()
public:
    explicit LuckyBoxChooseBoxRequest(int boxNo = 0, double roomId = 0) : boxNo(boxNo), roomId(roomId) {}

    SENT int boxNo;
    SENT double roomId;
};

class LuckyBoxResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<LuckyBoxGame> luckyBoxGame;
    RECEIVED Ref<BasicUser> user;
};
