#pragma once

#include "ui/contests/EndedPopupsTask.h"

// Shows the results of the slot leaderboards that have ended. This also works in a room.
class SlotLeaderboardsEndPopupsTask : public EndedPopupsTask {
    CLASS()
protected:
    bool hasPending() const override;
    Ref<BaseMessagePopup> takeNextPopup() override;
};
