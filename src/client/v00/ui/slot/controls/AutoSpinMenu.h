#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SlotMachinePm;
class SmartButton;
class TouchEvent;

// The menu with the numbers of automatic spins: the clip "_menu" with the buttons "option0" to "option4", each with the
// text "amountLabel". It plays "#Show" when it opens. A touch outside closes the menu, but doesn't start a spin even if
// it is on the reels.
class AutoSpinMenu : public Object, public virtual Destroyable {
    CLASS()
public:
    AutoSpinMenu(Ref<RaraClip> holder, Ref<SlotMachinePm> slotPm);
    void init();
    // Whether the clip of the auto-spin button contains a menu.
    PROPERTY bool initialized() const { return bool(_menu); }
    void destroy() override;

    void toggleVisibility();
    void hide();
    // Dispatched with the number of spins that the player has chosen.
    const Ref<Signal<int>> selection = make<Signal<int>>();

private:
    void show();
    void choose(int count);
    void onStageTouch(Ref<TouchEvent> event);

    Ref<RaraClip> _holder, _menu;
    Ref<SlotMachinePm> slotPm;
    Ref<List<Ref<SmartButton>>> _options = make<List<Ref<SmartButton>>>();
};
