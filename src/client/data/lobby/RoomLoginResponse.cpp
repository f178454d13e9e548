#include "data/lobby/RoomLoginResponse.h"

#include "common/utils/ListSearch.h"
#include "data/app/SystemParam.h"

static Ref<Property> propertyIn(const Ref<List<Ref<Property>>>& properties, const Text& key)
{
    return firstIn(properties, [&](const Property& property) { return property.key == key; });
}

Text SlotRoomLoginResponse::getProperty(Text key, Text defaultValue) const
{
    auto property = propertyIn(properties, key);
    return property ? property->value : defaultValue;
}
