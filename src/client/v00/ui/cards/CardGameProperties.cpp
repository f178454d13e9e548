/*
 * Looks up a game's settings in a property of its art clip, with a default where the map is null
 * or lacks the key.
 */
#include "v00/ui/cards/CardGameProperties.h"

#include "common/gui/GuiUtils.h"
#include "starpak/ui/RaraClip.h"

Ref<MapBase> CardGameProperties::read(Text linkageName)
{
    return GuiUtils::createClip(linkageName)->getClientProperty("json_configuration").as<MapBase>();
}

Value CardGameProperties::valueIn(Ref<MapBase> configuration, Text key, Value defaultValue)
{
    return configuration && configuration->hasKey(key) ? configuration->valueOf(key) : defaultValue;
}
