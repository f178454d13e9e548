#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class CashRaceDefinition;
class CashRaceGameData;

// How a race has ended: the clip "com.orvanta.cashRace.EndPopup", with the standings, "ownRankLabel", "won" with
// "winLabel" or "lost", and an "okButton". However it is closed, the server is told, and its answer pays the prize.
class CashRaceGameEndPopup : public CustomizedPopup {
    CLASS()
public:
    CashRaceGameEndPopup(Ref<CashRaceGameData> game, Ref<CashRaceDefinition> definition);

    // The popup, if the game deserves one; the server is told in any case.
    static Ref<ITask> createTask(Ref<CashRaceGameData> game);
    // The same for each that has not been shown, one after the other.
    static Ref<ITask> createTasks(Ref<List<Ref<CashRaceGameData>>> endedGames);
    // Nobody waits for it. After a failure the server brings the game again.
    static void acknowledge(double gameId);

private:
    void fill();

    const Ref<CashRaceGameData> _game;
    const Ref<CashRaceDefinition> _definition;
};
