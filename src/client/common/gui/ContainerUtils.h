#pragma once

#include "runtime/Runtime.h"

class Container;
class DisplayObject;
class RaraClip;
class SmartButton;

// Finds the parts of screens by the names that artists gave them.
class ContainerUtils : public Object {
    CLASS()
public:
    static Ref<DisplayObject> fishSingleComponent(Ref<Container> container, Text name);
    static Ref<DisplayObject> replaceWithFishTunnelIfFound(Ref<DisplayObject> child);
    static Ref<SmartButton> fishSmartButton(
        Ref<Container> container, Text name, Function<void()> onClickedOnce = nullptr);
    static Ref<Object> fishSmartTextField(Ref<Container> container, Text name);
    static Ref<Container> fishUp(Ref<DisplayObject> displayObject, Text name);
    static Ref<DisplayObject> findParentWithFrameLabel(Ref<DisplayObject> displayObject, Text label);
    static Ref<DisplayObject> findRootTaggedParent(Ref<DisplayObject> displayObject);
};
