/*
 * Draws a framed rectangle, shifts it so that the chosen registration point lies at the view's
 * origin, and builds the matching layout configuration. Both are handed to the setters of
 * LayoutComponent, so a layout manager treats the result like any other component.
 */
#include "ui/application/layout2/TestLayoutComponent.h"

#include "common/utils/ColorKeys.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

TestLayoutComponent::TestLayoutComponent(Text name, double width, double height, Text color, Text registrationPoint,
    int priority, Ref<LayoutLocation> layoutType, Ref<ScaleOrientation> scaleOrientation, double scaleFactor,
    Ref<AnchorEdge> anchorEdge, bool affectsWidth, bool affectsHeight, bool fitInScreen)
{
    // Registration points share the names of AnchorEdge, because both select one of nine points in
    // a grid of three by three. An unknown name ends the construction with an error.
    auto registration = AnchorEdge::map()->get(registrationPoint).as<AnchorEdge>();
    if (!registration)
        throw Error("");
    // The column and row count half sizes. BOTTOM_CENTER has ordinal 7, so a rectangle of 200 by
    // 100 gets x = -200 * 1 / 2 = -100 and y = -100 * 2 / 2 = -100.
    double x = -width * (registration->ordinal() % 3) / 2, y = -height * (registration->ordinal() / 3) / 2;

    auto canvas = make<Canvas>();
    // A tenth of the shorter side, but at least 1, so that small rectangles keep a visible frame.
    double border = std::max(1.0, std::min(width, height) / 10);
    canvas->drawRectangle(0, 0, width, height, int(ColorKeys::parseColor(color)));
    canvas->drawRectangle(0, 0, width, border, ColorKeys::lightgray);
    canvas->drawRectangle(0, height - border, width, border, ColorKeys::lightgray);
    canvas->drawRectangle(0, 0, border, height, ColorKeys::lightgray);
    canvas->drawRectangle(width - border, 0, border, height, ColorKeys::lightgray);
    canvas->setX(x);
    canvas->setY(y);
    auto view = make<Container>();
    view->addChild(canvas);
    setView(view);
    setViewBounds({x, y, width, height});

    auto configuration = make<ComponentLayoutConfiguration>();
    configuration->setScaleOrientation(scaleOrientation);
    configuration->setLayoutLocation(layoutType);
    configuration->setContainerScaleFactor(scaleFactor);
    configuration->setAnchorEdge(anchorEdge);
    configuration->setName(name);
    configuration->setPriority(priority);
    configuration->setAffectsWidth(affectsWidth);
    configuration->setAffectsHeight(affectsHeight);
    configuration->setFitIntoScreen(fitInScreen);
    setLayoutConfiguration(configuration);
}
