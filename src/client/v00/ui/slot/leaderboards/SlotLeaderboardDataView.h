#pragma once

#include "common/gui/Destroyable.h"

// The room's leaderboard, beside the reels.
// Not built yet: all that it shows.
class SlotLeaderboardDataView : public Object, public virtual Destroyable {
    CLASS()
public:
    void init() {}
    void destroy() override {}
    void prepareForLeaderboard() {}
    void setVisible(bool) {}
};
