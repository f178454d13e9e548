#include "starpak/definition/starclip/RaraClipControlTags.h"

#include "starpak/definition/RecordLayouts.h"

void RaraClipPlaceObject::readFromStream(Ref<RaraPakInputStream> stream)
{
    // Older packages don't contain these values, and the object still has those of the previous record.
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
