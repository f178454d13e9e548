#pragma once

#include "ui/application/layout/VisualAsset.h"

class AutoSpinMenu;
class ITextField;
class SlotMachinePm;
class SlotRoomSignals;
class SmartButton;

// The auto-spin button of the control panel. It opens a menu with the numbers of spins to choose from, and shows how
// many are left. Its clip is named "_autoSpinButton".
class AutoSpinButton2 : public Object, public virtual VisualAsset {
    CLASS()
public:
    // The number of automatic spins that a click starts if the button has no menu.
    static constexpr int ENDLESS_SPINS_AMOUNT = 999999;
    static constexpr const char* AUTO_ON_PREFIX = "AutoOn";

    AutoSpinButton2(Ref<SlotMachinePm> slotPm, Ref<SlotRoomSignals> signals);
    void processClip(Ref<RaraClip> panel) override;
    PROPERTY Ref<RaraClip> component() override;
    void destroy() override;

    void setEnabled(bool enabled);
    PROPERTY void setResponsive(bool responsive);
    void onClick();
    void changeAutoButtonModeBySpinsLeft();

private:
    void startAutoSpins(int count);
    void onAutoSpinsUpdated();

    Ref<SmartButton> _button;
    Ref<AutoSpinMenu> _menu;
    Ref<SlotMachinePm> slotPm;
    Ref<SlotRoomSignals> signals;
    Ref<ITextField> _autoSpinsLeft;
    bool _enabled = false;
    bool _buttonEnabledDuringAutoSpin = false;
    bool _forceStoppingAutoSpin = false;
};
