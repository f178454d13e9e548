#pragma once

#include "sample/server/slots/Deal.h"

namespace sample {

// What the jackpots that run in all slot rooms have in common.

Json slotRoomIds(const Game& game);

// The answer to a spin, as a jackpot adds to it.
class SpinAnswer {
public:
    SpinAnswer(Game& game, Json& answer);

    // A paid or a free one; no respin, and none of a contest.
    bool isNewSpin() const;
    double totalBet() const;
    // At most so many, by chance, on which no win lies and nothing else was put.
    std::vector<Cell> takeFreeCells(int count);
    void putSymbol(Cell cell, const std::string& name);
    void addFeature(Json feature);
    // Pays coins that count to the win of the spin. The balance in the answer lacks them: the client adds them when it
    // shows them.
    void payBeside(double coins);
    // Adds coins that the player has been paid to the balance in the answer.
    void addToBalance(double coins);

private:
    Json& spinData(Json& state) const;
    // That of the spin, and those of the respins that came with it.
    std::vector<Json*> states() const;

    Game& _game;
    Json &_answer, &_state;
    bool _isFree;
};

} // namespace sample
