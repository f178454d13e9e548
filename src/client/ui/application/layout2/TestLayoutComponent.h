#pragma once

#include "ui/application/layout2/LayoutComponent.h"

// A framed rectangle, to try layouts without art.
class TestLayoutComponent : public LayoutComponent {
    CLASS()
public:
    // The colour is a name of ColorKeys, the registration point one of AnchorEdge.
    TestLayoutComponent(Text name, double width, double height, Text color, Text registrationPoint, int priority,
        Ref<LayoutLocation> layoutType, Ref<ScaleOrientation> scaleOrientation, double scaleFactor,
        Ref<AnchorEdge> anchorEdge, bool affectsWidth, bool affectsHeight, bool fitInScreen);
};
