#pragma once

#include "ui/contests/ContestPopup.h"

class TournamentHistoryRecord;

// Lists the tournaments that the player has played. Each row has a button that opens the standings or, while spins are
// left, takes the player back into the room.
class TournamentsHistoryPopup : public ContestHistoryPopup {
    CLASS()
protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void onHistoryArrived();
    void fill(Ref<RaraClip> row, Ref<TournamentHistoryRecord> record);
    void open(Ref<TournamentHistoryRecord> record);
};
