/*
 * Keeps a view, its bounds and its configuration as plain values that a layout manager reads back,
 * and does nothing in the layout callbacks. ContainerEdgeLayoutManager uses it for the
 * placeholders of extra layouts, and TestLayoutComponent fills it in its constructor.
 */
#pragma once

#include "ui/application/layout2/ILayoutComponent.h"

// A layout component whose values are set by its owner.
class LayoutComponent : public Object, public virtual ILayoutComponent {
    CLASS()
public:
    // The view and a configuration with an anchor must be set before the layout, or
    // ContainerEdgeLayoutManager skips the component with a warning. Empty bounds are allowed: the
    // view's own bounds are used then.
    explicit LayoutComponent(Ref<DisplayObject> view = nullptr, Rectangle viewBounds = {},
        Ref<IOrvixLayoutConfiguration> layoutConfiguration = nullptr)
        : _view(std::move(view)), _viewBounds(viewBounds), _layoutConfiguration(std::move(layoutConfiguration))
    {
    }

    PROPERTY Ref<DisplayObject> view() override { return _view; }
    PROPERTY void setView(Ref<DisplayObject> view) { _view = std::move(view); }
    PROPERTY Rectangle viewBounds() override { return _viewBounds; }
    PROPERTY void setViewBounds(Rectangle bounds) { _viewBounds = bounds; }
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    PROPERTY void setLayoutConfiguration(Ref<IOrvixLayoutConfiguration> configuration)
    {
        _layoutConfiguration = std::move(configuration);
    }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

private:
    Ref<DisplayObject> _view;
    Rectangle _viewBounds;
    Ref<IOrvixLayoutConfiguration> _layoutConfiguration;
};
