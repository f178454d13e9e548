#pragma once

#include "ui/contests/ContestPopup.h"

class TournamentHistoryRecord;

// The tournaments that the player has played. A row leads to the standings, or back into the room while spins are left.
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
