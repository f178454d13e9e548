#pragma once

#include "ui/contests/EndedPopupsTask.h"

// Shows the result of each rara jackpot that has ended in a popup, starting with the earliest one. In a rara jackpot,
// the players of some rooms collect stars together.
class RaraJackpotsEndedPopupsTask : public EndedPopupsTask {
    CLASS()
protected:
    bool hasPending() const override;
    Ref<BaseMessagePopup> takeNextPopup() override;
};
