#pragma once

#include "ui/application/layout/VisualAsset.h"

class Container;

// The edge of the screen at which a panel is placed.
class FloatingPanelType : public Enum {
    CLASS()
public:
    static Constant<FloatingPanelType> left, right, top, bottom, center;

    // These functions return whether the panel's position is fixed on the horizontal or vertical axis. A centred panel
    // is fixed on both.
    bool isHorizontal() const { return this != top.ref() && this != bottom.ref(); }
    bool isVertical() const { return this != left.ref() && this != right.ref(); }
};

// Keeps a clip at an edge or in the centre of the virtual stage. Panels inside the clip are kept at the edges of the
// stage, wherever the clip's own container is.
class FloatingPanel : public Object, public virtual VisualAsset {
    CLASS()
public:
    // `panelType` is the edge at which the panel is placed. If centerOppositeAxis is true, the panel is centred on the
    // other axis; otherwise it keeps its position there.
    explicit FloatingPanel(Ref<FloatingPanelType> panelType = nullptr, bool centerOppositeAxis = true)
        : _panelType(std::move(panelType)), _centerOppositeAxis(centerOppositeAxis)
    {
    }
    // Creates a panel for the clip that is named after the type, such as "leftFloatingPanel". Returns null if there is
    // no such clip.
    static Ref<FloatingPanel> findAndCreate(Ref<RaraClip> mainContainer, Ref<FloatingPanelType> type);
    static Ref<FloatingPanel> decorateComponent(
        Ref<RaraClip> component, Ref<FloatingPanelType> type, bool centerOppositeAxis = true);

    void processClip(Ref<RaraClip> mainContainer) override;
    void decorateComponentImpl(Ref<RaraClip> component);
    // Moves the panel to its edge. Has to be called after every layout of the screen.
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
