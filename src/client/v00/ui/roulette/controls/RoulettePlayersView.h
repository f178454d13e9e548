#pragma once

#include "v00/ui/roulette/controls/RouletteView.h"

class ITask;
class RouletteGameData;
class TableSeatView;

// "seat0", "seat1" ...: the first is the player's own, and the others follow as they do at the server's table. The
// "profileHint", with "#Play", "nameLabel" and "levelLabel", is moved to whom it tells of.
class RoulettePlayersView : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    // Those who sit there now are no newcomers.
    void initView(Ref<RouletteGameData> gameData);

    Ref<ITask> createUpdateSeatsTask(Ref<RouletteGameData> gameData);
    // Until then the seats keep the wins to themselves.
    void showBalancesAfterGame(Ref<RouletteGameData> gameData);
    // Introduces a newcomer, while bets are placed and no other hint is shown.
    void showPlayerProfileHintIfPossible();
    void showLike(double userId);

    // -1, and null, for whoever is not seated.
    int seatIndexOf(double userId) const;
    Ref<RaraClip> seatClipOf(double userId) const;

private:
    void updateSeats(Ref<RouletteGameData> gameData);

    std::vector<Ref<TableSeatView>> _seats;
    Ref<RaraClip> _hint;
    std::vector<double> _newcomers;
};
