#pragma once

#include "ui/application/layout/VisualAsset.h"

class KeyEvent;
class SlotMachinePm;
class SuperButton;

// The auto-spin switch of older machines, together with its stop button. Its clip is named "_autoSpinButton2".
class AutoSpinButton : public Object, public virtual VisualAsset {
    CLASS()
public:
    // The number that stands for automatic spins without a limit.
    static constexpr int UNLIMITED_SPINS = 10000000;

    explicit AutoSpinButton(Ref<SlotMachinePm> slotPm);
    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY void setVisible(bool visible);
    void destroy() override;

    PROPERTY bool selected() const { return _selected; }
    // Changes only how the button looks, not whether automatic spins are running.
    PROPERTY void setSelected(bool selected);

    Ref<RaraClip> _component;

private:
    void toggle();
    void onKeyUp(Ref<KeyEvent> event);
    void showStopButton(bool visible);

    Ref<SuperButton> _autoSpinButton, _stopButton;
    bool _selected = false;
    Ref<SlotMachinePm> slotPm;
};
