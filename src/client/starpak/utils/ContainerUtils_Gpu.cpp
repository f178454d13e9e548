/*
 * Searches a container's tree for an instance name; the fish functions share fishBFS and differ in
 * their result type at most.
 */
#include "starpak/utils/ContainerUtils_Gpu.h"

#include "common/gui/ContainerUtils.h"
#include "starpak/ui/RaraClip.h"

Ref<DisplayObject> ContainerUtils_Gpu::fishBFS(Ref<Container> container, Text instanceName)
{
    if (instanceName.isNull())
        return nullptr;
    for (auto& child : container->children())
        if (child->name() == instanceName)
            if (auto found = ContainerUtils::replaceWithFishTunnelIfFound(child))
                return found;
    // After the direct children, each branch is searched to its full depth before the next one.
    // With children A and B, a match deep inside A wins over a direct child of B.
    for (auto& child : container->children())
        if (auto inner = as<Container>(child))
            if (auto found = fishBFS(inner, instanceName))
                return found;
    return nullptr;
}

Ref<DisplayObject> ContainerUtils_Gpu::fish(Ref<Container> container, Text instanceName)
{
    return fishBFS(container, instanceName);
}

Ref<DisplayObject> ContainerUtils_Gpu::fishSingleComponent(Ref<Container> container, Text instanceName)
{
    return fishBFS(container, instanceName);
}

Ref<DisplayObject> ContainerUtils_Gpu::fishSmartTextField(Ref<Container> container, Text instanceName)
{
    return fishBFS(container, instanceName);
}

Ref<RaraClip> ContainerUtils_Gpu::fishRaraClip(Ref<Container> container, Text instanceName)
{
    // The conversion through Value is what raises the error for an object of another type.
    return Value(fishBFS(container, instanceName)).to<Ref<RaraClip>>();
}

void ContainerUtils_Gpu::removeFromParent(Ref<DisplayObject> displayObject)
{
    if (displayObject)
        displayObject->removeFromParent();
}
