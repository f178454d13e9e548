#pragma once

#include "common/gui/Destroyable.h"

class MatchData;
class RaraClip;

// The two players of a match, beside the reels.
// Not built yet: all that it shows.
class MatchPlayersView : public Object, public virtual Destroyable {
    CLASS()
public:
    void init() {}
    void destroy() override {}
    void initialize(Ref<MatchData>, bool /*installListeners*/) {}
    void clearSignals() {}
    // Null until there is a match.
    PROPERTY Ref<RaraClip> component() { return nullptr; }
};
