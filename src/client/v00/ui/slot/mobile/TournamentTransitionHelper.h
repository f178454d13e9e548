#pragma once

#include "v00/ui/slot/mobile/ContestTransitionHelper.h"

// Shows the introduction to a tournament in which the player hasn't spun yet.
class TournamentTransitionHelper : public ContestTransitionHelper {
    CLASS()
public:
    explicit TournamentTransitionHelper(Ref<SlotMainStage> stage) : ContestTransitionHelper(std::move(stage)) {}

    void gotoIntroduction();
};
