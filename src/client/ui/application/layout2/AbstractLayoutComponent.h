/*
 * Supplies empty defaults for a layout component, so that a subclass overrides only what it needs.
 * The view and the layout configuration are null until it does, which callers have to expect.
 */
#pragma once

#include "ui/application/layout2/ILayoutComponent.h"

// A layout component without content. Scripts can extend it.
class AbstractLayoutComponent : public Object, public virtual ILayoutComponent {
    CLASS(scriptable)
public:
    PROPERTY Ref<DisplayObject> view() override { return nullptr; }
    PROPERTY Rectangle viewBounds() override { return {}; }
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return nullptr; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}
};
