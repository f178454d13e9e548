#pragma once

#include "ui/application/layout/VisualAsset.h"

// The screens of an ace tournament.
// Not built yet: the screens; entering only hands the player the controls. The end of a tournament is to call
// VuzedivazaRoom::stopFrameAnimations().
class AceTournamentViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override {}
    void prepareForTournaments() {}
    void onEnterRoom();
};
