#pragma once

#include "ui/contests/EndedPopupsTask.h"

// Shows what the player has won of the rara jackpots that have ended, the earliest first.
class RaraJackpotsEndedPopupsTask : public EndedPopupsTask {
    CLASS()
protected:
    bool hasPending() const override;
    Ref<BaseMessagePopup> takeNextPopup() override;
};
