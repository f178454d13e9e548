#pragma once

#include "v00/ui/slot/mobile/ContestTransitionHelper.h"

// Takes the stage into a match between friends, and out of it. Each object serves one transition.
class MatchTransitionHelper : public ContestTransitionHelper {
    CLASS()
public:
    explicit MatchTransitionHelper(Ref<SlotMainStage> stage) : ContestTransitionHelper(std::move(stage)) {}

    void gotoMatchIntroduction();
    void gotoMatchContinue();
    void gotoMatchOutroduction();

protected:
    void setOtherContestsVisible(bool visible) override;
    void onFirstSpinRequest() override;
};
