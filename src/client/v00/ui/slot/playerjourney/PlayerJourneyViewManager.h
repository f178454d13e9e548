#pragma once

#include "ui/application/layout/VisualAsset.h"

// Shows the steps of the player's journey in the room.
// Not built yet: the indicators and hints.
class PlayerJourneyViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override {}
};
