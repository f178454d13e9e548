#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SlotMachinePm;
class SmartButton;
class TouchEvent;

// The counts of automatic spins to choose from: the clip "_menu" with the buttons "option0" to "option4", each of
// which has the text "amountLabel". It opens by playing "#Show". A touch anywhere else closes it, and on the reels does
// nothing more.
class AutoSpinMenu : public Object, public virtual Destroyable {
    CLASS()
public:
    AutoSpinMenu(Ref<RaraClip> holder, Ref<SlotMachinePm> slotPm);
    void init();
    // False when the art has no menu.
    PROPERTY bool initialized() const { return bool(_menu); }
    void destroy() override;

    void toggleVisibility();
    void hide();
    // With the count.
    const Ref<Signal<int>> selection = make<Signal<int>>();

private:
    void show();
    void choose(int count);
    void onStageTouch(Ref<TouchEvent> event);

    Ref<RaraClip> _holder, _menu;
    Ref<SlotMachinePm> slotPm;
    Ref<List<Ref<SmartButton>>> _options = make<List<Ref<SmartButton>>>();
};
