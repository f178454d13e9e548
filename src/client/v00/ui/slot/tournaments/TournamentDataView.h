#pragma once

#include "common/gui/Destroyable.h"

// The standings of a tournament, beside the reels.
// Not built yet: all that it shows.
class TournamentDataView : public Object, public virtual Destroyable {
    CLASS()
public:
    void init() {}
    void destroy() override {}
    void prepareForTournament() {}
};
