#pragma once

#include "v00/ui/slot/mobile/ContestTransitionHelper.h"

// Takes the stage into a tournament in which the player has not spun yet.
class TournamentTransitionHelper : public ContestTransitionHelper {
    CLASS()
public:
    explicit TournamentTransitionHelper(Ref<SlotMainStage> stage) : ContestTransitionHelper(std::move(stage)) {}

    void gotoIntroduction();
};
