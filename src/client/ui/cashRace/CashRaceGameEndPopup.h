#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class CashRaceDefinition;
class CashRaceGameData;

// Shows the result of a race in the clip "com.orvanta.cashRace.EndPopup", with the standings, "ownRankLabel", "won"
// with "winLabel" or "lost", and an "okButton". However the popup is closed, the result is acknowledged, and the
// server's response pays the prize.
class CashRaceGameEndPopup : public CustomizedPopup {
    CLASS()
public:
    CashRaceGameEndPopup(Ref<CashRaceGameData> game, Ref<CashRaceDefinition> definition);

    // Returns a task that shows the popup, if this game's result should be shown, and acknowledges the result in any
    // case.
    static Ref<ITask> createTask(Ref<CashRaceGameData> game);
    // Returns a sequence that runs createTask() for all games whose results haven't been shown yet.
    static Ref<ITask> createTasks(Ref<List<Ref<CashRaceGameData>>> endedGames);
    // Tells the server that the player has seen the result. If the call fails, the server reports the game again.
    static void acknowledge(double gameId);

private:
    void fill();

    const Ref<CashRaceGameData> _game;
    const Ref<CashRaceDefinition> _definition;
};
