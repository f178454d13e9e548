#pragma once

#include "common/geom/Dimension.h"
#include "common/geom/Insets.h"
#include "platform/display/Container.h"
#include "ui/application/layout2/ILayoutComponent.h"

// Places the components of a screen at the edges of an area, in the order of their priorities. Each component leaves
// less space for the next one. With outer docking, components are placed outside the area, which then grows.
class ContainerEdgeLayoutManager : public Object {
    CLASS()
public:
    explicit ContainerEdgeLayoutManager(Ref<Container> container, bool innerDocking = true)
        : _container(std::move(container)), _innerDocking(innerDocking)
    {
    }

    // The edges of the area in the container. They must be set before each call of layoutContainer().
    PROPERTY Ref<Insets> insets() const { return _insets; }
    PROPERTY void setInsets(Ref<Insets> insets) { _insets = std::move(insets); }
    PROPERTY Ref<Dimension> containerSize() const;

    void addLayoutComponent(Ref<ILayoutComponent> component) { _components->push(std::move(component)); }
    // Places all components again, starting with the whole area.
    void layoutContainer();

    // Results of the last layout: the components in the order in which they were placed, and the edges of the area that
    // is left or has grown.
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
    // Invisible objects that took up the space for the components' extra layouts in the last layout.
    std::vector<Ref<DisplayObject>> _placeholders;
};

// Adjusts components after a layout.
class ILayoutHelper : public Interface {
    INTERFACE()
    // Adjusts a component that has already been placed.
    virtual void postLayoutComponent(Ref<ILayoutComponent> component) = 0;
};

// Shrinks components that must fit on the screen until their lower right corner does.
class OrvixLayoutHelper : public Object, public virtual ILayoutHelper {
    CLASS()
public:
    void postLayoutComponent(Ref<ILayoutComponent> component) override;
};
