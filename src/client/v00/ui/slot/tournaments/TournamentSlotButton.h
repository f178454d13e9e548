#pragma once

#include "ui/application/layout/VisualAsset.h"

class SmartButton;

// Leads from a slot room to the tournaments, while some are offered, and points to itself now and then.
class TournamentSlotButton : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> panel) override;
    PROPERTY Ref<RaraClip> component() override;
    void destroy() override;

private:
    void askForHint();
    void showHint();
    void onClicked();

    Ref<SmartButton> _button;
    Ref<RaraClip> _hint;
};
