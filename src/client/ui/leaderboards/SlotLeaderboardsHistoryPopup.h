#pragma once

#include "ui/contests/ContestPopup.h"

// Lists the slot leaderboards in which the player took part.
class SlotLeaderboardsHistoryPopup : public ContestHistoryPopup {
    CLASS()
protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void onHistoryArrived();
};
