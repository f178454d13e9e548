#pragma once

#include "ui/application/layout2/ILayoutComponent.h"

class Container;
class ContainerEdgeLayoutManager;
class RaraClip;

// The main stage in the middle of a room, as large as it fits with all that is docked around its reels. Its clip has
// - "_slotBounds" (or "_slotBounds_web", "_slotBounds_mobile"), registered at its centre: what must be seen;
// - "_slotReelViewDockArea" with a child "bounds": what the others dock around;
// - maybe the property "slotMainStageWebScale": its largest scale on a desktop.
class MainStageLayoutComponent : public Object, public virtual ILayoutComponent {
    CLASS()
public:
    void init(Ref<RaraClip> mainStageClip, Ref<List<Ref<ILayoutComponent>>> centerComponents);

    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override { return _unifiedViewBounds; }
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override;
    void layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets) override;
    void postLayout() override;

    // What the last layout left free below it, and as much above it.
    PROPERTY double distanceFromContainerBottomInsets() const { return _distanceFromContainerBottomInsets; }

    static Rectangle unifyRectangles(Rectangle a, Rectangle b);

protected:
    Ref<List<Ref<ILayoutComponent>>> _centerComponents;

private:
    Rectangle findBounds();
    void initDockArea();

    Ref<RaraClip> _mainStageClip;
    Ref<Container> _dockArea;
    Ref<ContainerEdgeLayoutManager> _innerEngine;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
    Rectangle _centeredViewBounds, _unifiedViewBounds;
    double _distanceFromContainerBottomInsets = 0;
};

// The titles of a machine give way to what is docked above its reels.
class SlotMainStageLayoutComponent : public MainStageLayoutComponent {
    CLASS()
public:
    void prepareLayoutComponent() override;
};
