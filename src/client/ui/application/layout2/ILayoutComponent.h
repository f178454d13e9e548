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

// For scripts to extend.
class AbstractLayoutComponent : public Object, public virtual ILayoutComponent {
    CLASS(scriptable)
public:
    PROPERTY Ref<DisplayObject> view() override { return nullptr; }
    PROPERTY Rectangle viewBounds() override { return {}; }
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return nullptr; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets) override;
    void postLayout() override {}
};

class LayoutComponent : public Object, public virtual ILayoutComponent {
    CLASS()
public:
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
