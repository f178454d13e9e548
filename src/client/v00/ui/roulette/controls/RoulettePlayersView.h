#pragma once

#include "v00/ui/roulette/controls/RouletteView.h"

class ITask;
class RouletteGameData;
class TableSeatView;

// The seats "seat0", "seat1" and so on. The signed-in player has the first, and the others follow in the order of the
// server's table. The clip "profileHint" introduces new players next to their seats; it has the label "#Play", a
// "nameLabel" and a "levelLabel".
class RoulettePlayersView : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    // Shows the players of this game without introducing any of them.
    void initView(Ref<RouletteGameData> gameData);

    Ref<ITask> createUpdateSeatsTask(Ref<RouletteGameData> gameData);
    // Shows the players' balances after the game, which include their wins, and highlights the winners.
    void showBalancesAfterGame(Ref<RouletteGameData> gameData);
    // Shows the name and level of a new player next to the seat, if bets can be placed and no other player is being
    // introduced.
    void showPlayerProfileHintIfPossible();
    void showLike(double userId);

    // Returns the index of the seat of the player with this id, or -1 if there is none.
    int seatIndexOf(double userId) const;
    // Returns the clip of the seat of the player with this id, or null if there is none.
    Ref<RaraClip> seatClipOf(double userId) const;

private:
    void updateSeats(Ref<RouletteGameData> gameData);

    std::vector<Ref<TableSeatView>> _seats;
    Ref<RaraClip> _hint;
    std::vector<double> _newcomers;
};
