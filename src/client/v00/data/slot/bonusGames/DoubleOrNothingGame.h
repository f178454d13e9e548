/*
 * Defines the messages of a double or nothing game and the state they carry. Both requests name
 * the room and the game, and a response brings the game together with the user's data. The game
 * keeps its status as the received text, and getStatus() looks up the matching constant at each
 * call.
 */
#pragma once

#include "data/app/CommandRequestMessage.h"
#include "runtime/Enum.h"

class BasicUser;

class DoubleOrNothingGameStatus : public Enum {
    CLASS()
public:
    static Constant<DoubleOrNothingGameStatus> Init, Playing, UserEnded, UserBusted;
    static Ref<DoubleOrNothingGameStatus> from(Text name) { return constantNamed<DoubleOrNothingGameStatus>(name); }
};

// A game in which the player bets a win on the next card.
class DoubleOrNothingGame : public BaseOrvixRPCObject {
    CLASS()
public:
    // A double holds whole numbers exactly only up to 2^53, which limits the ids it can carry.
    RECEIVED double id = 0, seed = 0, totalWinAmount = 0;
    RECEIVED Text status;
    RECEIVED int playingCard = 0;

    Ref<DoubleOrNothingGameStatus> getStatus() const { return DoubleOrNothingGameStatus::from(status); }
};

class DoubleOrNothingGambleRequest : public CommandRequestMessage {
    CLASS()
public:
    explicit DoubleOrNothingGambleRequest(double roomId = 0, double gameId = 0, bool userChoseOptionA = false)
        : roomId(roomId), gameId(gameId), userChoseOptionA(userChoseOptionA)
    {
    }

    SENT double roomId, gameId;
    // There are just two choices, so false means the other option and not a missing answer.
    SENT bool userChoseOptionA;
};

class DoubleOrNothingEndGameRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit DoubleOrNothingEndGameRequest(double roomId = 0, double gameId = 0) : roomId(roomId), gameId(gameId) {}

    SENT double roomId, gameId;
};

class DoubleOrNothingResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<DoubleOrNothingGame> game;
    RECEIVED Ref<BasicUser> basicUser;
};
