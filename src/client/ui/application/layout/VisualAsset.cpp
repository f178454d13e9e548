/*
 * Passes calls on to the object that a module provides: directly if it is a VisualAsset, otherwise
 * by looking up the member of the same name at run time.
 */
#include "ui/application/layout/VisualAsset.h"

#include "starpak/ui/RaraClip.h"

static void callScript(const Ref<Object>& object, const char* name, Values arguments = {})
{
    if (object)
        AnyFunction(object->getReflectedProperty(name).to<Ref<Callable>>())(arguments);
}

void ModulesVisualAsset::processClip(Ref<RaraClip> clip)
{
    if (auto asset = as<VisualAsset>(_object))
        asset->processClip(clip);
    else
        callScript(_object, "processClip", {{clip}});
}

Ref<RaraClip> ModulesVisualAsset::component()
{
    if (auto asset = as<VisualAsset>(_object))
        return asset->component();
    // A script's component is a property to read, not a function to call like its processClip and
    // destroy.
    return _object ? _object->getReflectedProperty("component").as<RaraClip>() : nullptr;
}

void ModulesVisualAsset::destroy()
{
    if (auto asset = as<VisualAsset>(_object))
        asset->destroy();
    else
        callScript(_object, "destroy");
}
