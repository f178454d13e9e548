#pragma once

#include "ui/application/layout2/LayoutComponent.h"

// A framed rectangle, to try layouts without art.
class TestLayoutComponent : public LayoutComponent {
    CLASS()
public:
    // Creates a rectangle with this size and layout. `color` is a name of ColorKeys, and `registrationPoint` one of
    // AnchorEdge.
    TestLayoutComponent(Text name, double width, double height, Text color, Text registrationPoint, int priority,
        Ref<LayoutLocation> layoutType, Ref<ScaleOrientation> scaleOrientation, double scaleFactor,
        Ref<AnchorEdge> anchorEdge, bool affectsWidth, bool affectsHeight, bool fitInScreen);
};
