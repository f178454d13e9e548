#pragma once

#include "ui/application/layout/VisualAsset.h"

// Leads from a slot room to the tournaments.
// Not built yet: the button.
class TournamentSlotButton : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override {}
};
