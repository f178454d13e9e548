#pragma once

#include "platform/display/DisplayObject.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"

class Dimension;
class Insets;

// A part of a screen that a layout manager places.
class ILayoutComponent : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<DisplayObject> view() = 0;
    // The space that the component takes up, in the view's coordinates. The layout places the origin of the view at the
    // component's anchor, a point at the edge or in the middle of the free area.
    PROPERTY virtual Rectangle viewBounds() = 0;
    PROPERTY virtual Ref<IOrvixLayoutConfiguration> layoutConfiguration() = 0;
    // Called before the component is placed. It may determine its bounds here.
    virtual void prepareLayoutComponent() = 0;
    // Called when the component has been placed. It may still change its position or size. The insets are the edges of
    // the free area.
    virtual void layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets) = 0;
    // Called when all components have been placed.
    virtual void postLayout() = 0;
};
