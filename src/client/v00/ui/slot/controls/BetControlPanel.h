#pragma once

#include "ui/application/layout/LayoutHelper.h"
#include "ui/application/layout/VisualAsset.h"

class ITextField;
class KeyEvent;
class SlotMachinePm;
class SlotRoomSignals;
class SmartButton;

// Shows the total bet between the buttons that change it. On a desktop, the keys up, down, + and - change it, too. A
// button is enabled if a higher or lower bet is available, and reacts to clicks only while the room allows changes.
class BetControlPanel : public Object, public virtual LayoutableAsset, public virtual VisualAsset {
    CLASS()
public:
    BetControlPanel(Ref<SlotMachinePm> slotPm, Ref<SlotRoomSignals> signals);
    void processClip(Ref<RaraClip> component) override;
    void destroy() override;

    void updateFromModel();
    void updateByContestState() { updateFromModel(); }
    void setEnabled(bool enabled);
    // Disables the buttons that change the bet, until the panel is updated.
    void disableButtons();

    // Returns the displayed text of the total bet, or "" if the panel has no label for it.
    Text getTotalBetLabelText() const;
    // Changes the displayed text of the total bet, but not the bet itself.
    void setTotalBetLabelText(Text text);

    // The clip of the whole control panel.
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY void setVisible(bool visible);
    PROPERTY Ref<DisplayObject> bounds() override { return _bounds; }
    PROPERTY Ref<RaraClip> betControlPanelMc() const { return _betControlPanelMc; }
    PROPERTY Ref<RaraClip> totalBetPanel() const { return _totalBetPanel; }
    PROPERTY Ref<ITextField> totalBetLabel() const { return _totalBetLabel; }
    PROPERTY Ref<SmartButton> betUpButton() const { return _betUpButton; }
    PROPERTY Ref<SmartButton> betDownButton() const { return _betDownButton; }

private:
    void onBetUp();
    void onBetDown();
    void onKeyUp(Ref<KeyEvent> event);
    void onBetChanged(double totalBet) { redraw(totalBet, true); }
    void redraw(double totalBet, bool animate);
    void redrawMaxBetLook(bool animate);
    bool canRaise() const;
    bool canLower() const;

    Ref<RaraClip> _component;
    Ref<SlotMachinePm> slotPm;
    Ref<SlotRoomSignals> signals;
    Ref<RaraClip> _betControlPanelMc;
    Ref<DisplayObject> _bounds;
    Ref<RaraClip> _totalBetPanel;
    Ref<ITextField> _totalBetLabel;
    Ref<SmartButton> _betUpButton, _betDownButton;
};
