#pragma once

#include "common/gui/Destroyable.h"

// The jackpot of stars, beside the reels.
// Not built yet: all that it shows.
class RaraJackpotDataView : public Object, public virtual Destroyable {
    CLASS()
public:
    void init() {}
    void destroy() override {}
    void prepareForJackpot() {}
    void setVisible(bool) {}
};
