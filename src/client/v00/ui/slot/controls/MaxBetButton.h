#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SlotMachinePm;
class SmartButton;

// Selects the highest bet that is available to the player. The button looks pressed while that is the current bet.
class MaxBetButton : public Object, public virtual Destroyable {
    CLASS()
public:
    void processClip(Ref<RaraClip> clip);
    void setEnabled(bool enabled);
    // Shows or hides the button. If its clip has the property "neverHideMe", the button is disabled instead of hidden.
    PROPERTY void setVisible(bool visible);
    void destroy() override;

    // Returns true if the player can't raise the bet. Always returns false during a contest.
    UNLISTED static bool isAtMaxBet(const Ref<SlotMachinePm>& slotPm);

private:
    void betChanged(double totalBet);
    void onClicked();

    Ref<SlotMachinePm> slotPm;
    Ref<SmartButton> _button;
    bool _enabled = false;
    bool _enabledBeforeHiding = false;
    bool _neverHide = false;
};
