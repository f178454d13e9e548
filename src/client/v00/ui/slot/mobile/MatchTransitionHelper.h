#pragma once

#include "v00/ui/slot/mobile/ContestTransitionHelper.h"

// Changes the main stage at the beginning and at the end of a match against another player. Each object performs one
// transition.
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
