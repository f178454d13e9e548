#pragma once

#include "ui/application/layout/VisualAsset.h"

// Shows in the lobby how long a fire jackpot still runs.
// Not built yet: the indicator; there are no fire jackpots.
class FireJackpotLobbyGeneralIndicatorView : public Object, public virtual VisualAsset {
    CLASS()
public:
    // Null without one.
    static Text getLobbyGeneralIndicatorPakUrl() { return nullptr; }

    void processClip(Ref<RaraClip>) override {}
    Ref<RaraClip> component() override { return nullptr; }
    void destroy() override {}
};
