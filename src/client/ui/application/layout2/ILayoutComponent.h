#pragma once

#include "platform/display/DisplayObject.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"

class Dimension;
class Insets;

// A part of a screen that the layout places.
class ILayoutComponent : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<DisplayObject> view() = 0;
    // In the view's coordinates. Its origin goes to the anchor; the size is what it takes.
    PROPERTY virtual Rectangle viewBounds() = 0;
    PROPERTY virtual Ref<IOrvixLayoutConfiguration> layoutConfiguration() = 0;
    // It may find out its bounds here.
    virtual void prepareLayoutComponent() = 0;
    // It stands in its place, and may still change that. The insets are the edges of what is free.
    virtual void layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets) = 0;
    // Once all stand.
    virtual void postLayout() = 0;
};
