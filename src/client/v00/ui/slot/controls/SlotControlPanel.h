#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout/LayoutHelper.h"
#include "ui/application/layout2/ILayoutComponent.h"

class AutoSpinButton2;
class BetControlPanel;
class Container;
class DoubleUpButton;
class FastPlayButton;
class FreeSpinsMessageAreaBottom;
class MatchesMenuPanel;
class MaxBetButton;
class PayTableButtonMobile;
class RaraClip;
class SlotMachinePm;
class SlotMainStage;
class SlotMessageArea;
class SlotRoomSignals;
class SlotSpinButton;
class SmartButton;

// The bar below the reels that contains the controls. It connects the main stage's controls to the machine's own clip
// "controlPanel", or else to the common clip, which the room's layout positions.
class SlotControlPanel :
    public Object,
    public virtual LayoutableAsset,
    public virtual Destroyable,
    public virtual ILayoutComponent {
    CLASS()
public:
    static constexpr const char* LAYOUT_COMPONENT_NAME = "SlotControlPanel";

    SlotControlPanel(Ref<SlotMainStage> slotMainStage, Ref<SlotMachinePm> slotPm, Ref<SlotRoomSignals> signals);
    void init();
    void destroy() override;

    void changeControlPanelMode(bool mainGameMode);
    void disablePaytableButton();
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY Ref<RaraClip> bigWinAnimationLayer() const { return _bigWinAnimationLayer; }

    // ---- Layout. A machine's own panel has neither bounds nor a layout configuration ----
    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Ref<DisplayObject> bounds() override { return _bounds; }
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override;
    // On mobile devices, moves the sides of the panel to the edges of the screen, and scales it down until its middle
    // part fits between them. The spin button is at the right edge, or in the middle of an upright screen.
    void layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets) override;
    void postLayout() override {}
    void layoutChildren() {}

private:
    void createCommonPanel();
    void bindControls();
    bool tryToLayoutWithScale(double scale);
    void onSpinButtonLongTouch();
    void onBuyButtonOver();
    void onBuyButtonClicked();

    Ref<SlotMainStage> slotMainStage;
    Ref<SlotMachinePm> slotPm;
    Ref<SlotRoomSignals> signals;
    Ref<RaraClip> _component;
    Ref<DisplayObject> _bounds;
    Ref<IOrvixLayoutConfiguration> _layoutConfiguration;
    Ref<DisplayObject> innerLeftPanel, innerRightPanel, _spinPanel;
    Ref<DisplayObject> mainGameControlPanel, freeSpinsControlPanel;
    Ref<DisplayObject> _leftPanelBounds, _centerPanelBounds, _rightPanelBounds;
    Ref<SlotSpinButton> _spinButton;
    Ref<BetControlPanel> _betControlPanel;
    Ref<MaxBetButton> _maxBetButton;
    Ref<DoubleUpButton> _doubleUpButton;
    Ref<SlotMessageArea> _slotMessageArea;
    Ref<FreeSpinsMessageAreaBottom> _freeSpinsMessageArea;
    Ref<FastPlayButton> _fastPlayButton;
    Ref<AutoSpinButton2> _autoSpinButton2;
    Ref<MatchesMenuPanel> _matchesMenuPanel;
    Ref<PayTableButtonMobile> _payTableButton;
    Ref<RaraClip> _bigWinAnimationLayer;
    Ref<SmartButton> _buyCoinsButton;
};
