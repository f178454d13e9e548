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

private:
    Json& spinData(Json& state) const;

    Game& _game;
    Json& _state;
    bool _isFree;
};

} // namespace sample
