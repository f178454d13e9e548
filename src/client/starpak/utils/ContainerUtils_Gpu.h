#pragma once

#include "platform/display/Container.h"

class RaraClip;

// Finds what is in a clip by its whole instance name: first among the children of each level, then below one after
// the other. Null when there is none.
class ContainerUtils_Gpu : public Object {
    CLASS()
public:
    static Ref<DisplayObject> fishBFS(Ref<Container> container, Text instanceName);
    static Ref<DisplayObject> fish(Ref<Container> container, Text instanceName);
    static Ref<DisplayObject> fishSingleComponent(Ref<Container> container, Text instanceName);
    static Ref<DisplayObject> fishSmartTextField(Ref<Container> container, Text instanceName);
    // An error when it is no clip.
    static Ref<RaraClip> fishRaraClip(Ref<Container> container, Text instanceName);
    // Nothing for null.
    static void removeFromParent(Ref<DisplayObject> displayObject);
};
