#pragma once

#include "ui/application/layout/VisualAsset.h"

class BetLeaderboardGameView;

// Manages the panels of the room's bet leaderboards.
class BetLeaderboardGameViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip>) override;
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override;

    void prepareLeaderboards();
    void setVisible(bool visible);

private:
    // The panels of the room's bet leaderboards. Null after destroy().
    Ref<List<Ref<BetLeaderboardGameView>>> _views = make<List<Ref<BetLeaderboardGameView>>>();
};
