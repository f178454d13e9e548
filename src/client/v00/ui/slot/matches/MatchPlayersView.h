#pragma once

#include "common/gui/Destroyable.h"

class MatchData;
class RaraClip;

// One player of a match.
// Not built yet: all that it shows.
class MatchPlayerView : public Object {
    CLASS()
public:
    void updateLeaderIndicator(bool /*leads*/) {}
};

// The two players of a match, beside the reels.
// Not built yet: all that it shows.
class MatchPlayersView : public Object, public virtual Destroyable {
    CLASS()
public:
    void init() {}
    void destroy() override {}
    void initialize(Ref<MatchData>, bool /*installListeners*/) {}
    void clearSignals() {}
    // The player's own.
    PROPERTY Ref<MatchPlayerView> player0() { return make<MatchPlayerView>(); }
    // Null until there is a match.
    PROPERTY Ref<RaraClip> component() { return nullptr; }
};
