#pragma once

#include "platform/display/Container.h"

class RaraClip;

// Finds an object in a container by its full instance name. Looks at the direct children first, then into one child
// after the other. The functions return null if there is no such object.
class ContainerUtils_Gpu : public Object {
    CLASS()
public:
    static Ref<DisplayObject> fishBFS(Ref<Container> container, Text instanceName);
    static Ref<DisplayObject> fish(Ref<Container> container, Text instanceName);
    static Ref<DisplayObject> fishSingleComponent(Ref<Container> container, Text instanceName);
    static Ref<DisplayObject> fishSmartTextField(Ref<Container> container, Text instanceName);
    // Returns the clip with this instance name. Throws an error if the object is not a clip.
    static Ref<RaraClip> fishRaraClip(Ref<Container> container, Text instanceName);
    // Removes the object from its container. Does nothing if the object is null.
    static void removeFromParent(Ref<DisplayObject> displayObject);
};
