#pragma once

#include "ui/contests/ContestPopup.h"

class SlotLeaderboardsHistoryPopup : public ContestHistoryPopup {
    CLASS()
protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void onHistoryArrived();
};
