#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SlotMachinePm;
class SmartButton;

// Goes straight to the highest bet that the player may use, and looks pressed there.
class MaxBetButton : public Object, public virtual Destroyable {
    CLASS()
public:
    void processClip(Ref<RaraClip> clip);
    void setEnabled(bool enabled);
    // One whose art says "neverHideMe" stays, and is switched off instead.
    PROPERTY void setVisible(bool visible);
    void destroy() override;

    // Whether the player can't bet more. In a contest no bet is the highest.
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
