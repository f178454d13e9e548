#pragma once

#include "ui/application/layout/VisualAsset.h"

class SmartButton;

// The button in a slot room that opens the tournaments. It is available while the server offers tournaments, and plays
// an animation now and then.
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
