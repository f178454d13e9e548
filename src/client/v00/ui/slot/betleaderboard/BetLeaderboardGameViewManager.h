#pragma once

#include "ui/application/layout/VisualAsset.h"

// The views of the room's bet leaderboards.
// Not built yet: the views.
class BetLeaderboardGameViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override {}
    void prepareLeaderboards() {}
    void setVisible(bool) {}
};
