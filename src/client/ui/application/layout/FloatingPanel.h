#pragma once

#include "ui/application/layout/VisualAsset.h"

class Container;

// The edge of the screen that a panel keeps to.
class FloatingPanelType : public Enum {
    CLASS()
public:
    static Constant<FloatingPanelType> left, right, top, bottom, center;

    // The axis on which it is pinned; the centre is pinned on both.
    bool isHorizontal() const { return this != top.ref() && this != bottom.ref(); }
    bool isVertical() const { return this != left.ref() && this != right.ref(); }
};

// Pins a clip to an edge or the centre of the virtual stage, and the panels inside of it to the stage's edges, wherever
// the clip's own container stands.
class FloatingPanel : public Object, public virtual VisualAsset {
    CLASS()
public:
    // If not centred on the opposite axis, the panel stays there as it is.
    explicit FloatingPanel(Ref<FloatingPanelType> panelType = nullptr, bool centerOppositeAxis = true)
        : _panelType(std::move(panelType)), _centerOppositeAxis(centerOppositeAxis)
    {
    }
    // Over the clip "leftFloatingPanel", or what the type calls it; null when there is none.
    static Ref<FloatingPanel> findAndCreate(Ref<RaraClip> mainContainer, Ref<FloatingPanelType> type);
    static Ref<FloatingPanel> decorateComponent(
        Ref<RaraClip> component, Ref<FloatingPanelType> type, bool centerOppositeAxis = true);

    void processClip(Ref<RaraClip> mainContainer) override;
    void decorateComponentImpl(Ref<RaraClip> component);
    // After every layout of the screen.
    void doLayout();

    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY Ref<FloatingPanelType> panelType() const { return _panelType; }
    PROPERTY void setPanelType(Ref<FloatingPanelType> type) { _panelType = std::move(type); }
    void destroy() override;

private:
    Ref<FloatingPanelType> _panelType;
    const bool _centerOppositeAxis;
    Ref<RaraClip> _component;
    Ref<Container> _leftPanel, _rightPanel, _topPanel, _bottomPanel;
};
