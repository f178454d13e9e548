#include "starpak/definition/starclip/RaraClipControlTags.h"

#include "starpak/definition/RecordLayouts.h"

void RaraClipPlaceObject::readFromStream(Ref<RaraPakInputStream> stream)
{
    // An older package does not have them, and the object has served for another one before.
    localizationKey = nullptr;
    filters = nullptr;
    readLayout(stream, *this);
}

void RaraClipPlaceObject::destroy()
{
    objectDefinition = nullptr;
    instanceName = nullptr;
    matrix.reset();
    blendMode = nullptr;
}

std::nullptr_t RaraClipPlaceObject::destroyList(Ref<List<Ref<RaraClipPlaceObject>>> list)
{
    if (list)
        for (auto place : list)
            place->destroy();
    return nullptr;
}
