#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;

// Counts down in the top bar to the next raffle.
// Not built yet: all of it; there are no lottery games.
class LotteryCountdownTimer : public Object, public virtual Destroyable {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> /*topBar*/) {}
    void destroy() override {}
};
