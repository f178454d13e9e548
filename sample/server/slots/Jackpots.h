#pragma once

#include "sample/server/slots/Deal.h"

namespace sample {

Json slotRoomIds(const Game& game);

// The answer to a spin, to which jackpots add their symbols and wins.
class SpinAnswer {
public:
    SpinAnswer(Game& game, Json& answer);

    // Returns true for a paid or free spin, and false for a respin or a spin of a contest.
    bool isNewSpin() const;
    double totalBet() const;
    // Selects up to `count` random cells that the jackpot can use for its symbols, because they show an ordinary symbol
    // and belong to no win.
    std::vector<Cell> takeFreeCells(int count);
    void putSymbol(Cell cell, const std::string& name);
    void addFeature(Json feature);
    // Pays coins and adds them to the win of the spin, but not to the balance in the answer: the client adds them to
    // the balance when it shows them.
    void payBeside(double coins);
    // Adds coins to the balance in the answer. The player must have been paid already.
    void addToBalance(double coins);

private:
    Json& spinData(Json& state) const;
    // Returns the room states in this answer: the one after the spin, and those after its respins.
    std::vector<Json*> states() const;

    Game& _game;
    Json &_answer, &_state;
    bool _isFree;
};

} // namespace sample
