#pragma once

#include "runtime/Runtime.h"

class Canvas;
class Container;

// Darkens a container and what stands behind it, but doesn't block touches.
class ContainerDimmer : public Object {
    CLASS()
public:
    explicit ContainerDimmer(Ref<Container> container, double strength = 0.7)
        : _container(std::move(container)), _strength(strength)
    {
    }

    void install();
    void uninstall();

private:
    const Ref<Container> _container;
    const double _strength;
    Ref<Canvas> _shade;
};
