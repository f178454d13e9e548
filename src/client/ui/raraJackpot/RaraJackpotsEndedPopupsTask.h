#pragma once

#include "ui/contests/EndedPopupsTask.h"

// Shows a popup for each rara jackpot that has ended, starting with the earliest one.
class RaraJackpotsEndedPopupsTask : public EndedPopupsTask {
    CLASS()
protected:
    bool hasPending() const override;
    Ref<BaseMessagePopup> takeNextPopup() override;
};
