/*
 * Reads a slot room's named login values through the `Property` helpers.
 */
#include "data/lobby/RoomLoginResponse.h"

#include "data/app/SystemParam.h"

Text SlotRoomLoginResponse::getProperty(Text key, Text defaultValue) const
{
    return Property::textOf(properties, key, defaultValue);
}
