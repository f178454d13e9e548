#pragma once

#include "common/geom/Dimension.h"
#include "common/geom/Insets.h"
#include "platform/display/Container.h"
#include "ui/application/layout2/ILayoutComponent.h"

// Lays out the components of a screen: by their priorities they dock at the edges of an area, and each leaves less of
// it to the next. With outer docking they stand outside the area, and it grows.
class ContainerEdgeLayoutManager : public Object {
    CLASS()
public:
    explicit ContainerEdgeLayoutManager(Ref<Container> container, bool innerDocking = true)
        : _container(std::move(container)), _innerDocking(innerDocking)
    {
    }

    // The edges of the area in the container; to be set before each run.
    PROPERTY Ref<Insets> insets() const { return _insets; }
    PROPERTY void setInsets(Ref<Insets> insets) { _insets = std::move(insets); }
    PROPERTY Ref<Dimension> containerSize() const;

    void addLayoutComponent(Ref<ILayoutComponent> component) { _components->push(std::move(component)); }
    // Begins again from the whole area.
    void layoutContainer();

    // Of the last run: all that took part, in its order, and the edges of what is left of the area, or of what it
    // has grown to.
    PROPERTY Ref<List<Ref<ILayoutComponent>>> layoutComponents() const { return _layoutComponents; }
    double top = NaN, left = NaN, bottom = NaN, right = NaN;

private:
    Ref<List<Ref<ILayoutComponent>>> collectComponents();
    void dock(ILayoutComponent& component);
    void scale(ILayoutComponent& component) const;
    void place(ILayoutComponent& component) const;
    void takeRoom(ILayoutComponent& component);
    static void scaleByComponent(ILayoutComponent& component);

    const Ref<Container> _container;
    const bool _innerDocking;
    Ref<Insets> _insets;
    const Ref<List<Ref<ILayoutComponent>>> _components = make<List<Ref<ILayoutComponent>>>();
    Ref<List<Ref<ILayoutComponent>>> _layoutComponents;
    // Of the last run, for the extra layouts.
    std::vector<Ref<DisplayObject>> _placeholders;
};

// After a layout.
class ILayoutHelper : public Interface {
    INTERFACE()
    // Changes a component that is already in its place.
    virtual void postLayoutComponent(Ref<ILayoutComponent> component) = 0;
};

// Shrinks what has to fit into the screen until its lower right corner does.
class OrvixLayoutHelper : public Object, public virtual ILayoutHelper {
    CLASS()
public:
    void postLayoutComponent(Ref<ILayoutComponent> component) override;
};
