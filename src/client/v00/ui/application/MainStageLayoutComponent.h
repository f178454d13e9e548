#pragma once

#include "ui/application/layout2/ILayoutComponent.h"

class Container;
class ContainerEdgeLayoutManager;
class RaraClip;

// Places the main stage in the middle of a room, as large as the components docked around its reels allow. Its clip has
// - "_slotBounds" (or "_slotBounds_web", "_slotBounds_mobile"), with its origin in the centre: the area that must be
//   visible;
// - "_slotReelViewDockArea" with a child "bounds": the area around which other components are docked;
// - optionally the property "slotMainStageWebScale": the largest scale on a desktop.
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

    // The height that the last layout left free below the main stage. The same height is free above it.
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

// Places the main stage of a slot machine. Hides the machine's titles if another component is docked above the reels.
class SlotMainStageLayoutComponent : public MainStageLayoutComponent {
    CLASS()
public:
    void prepareLayoutComponent() override;
};
