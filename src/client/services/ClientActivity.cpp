/*
 * Stores logged values in numbered members, whose names are put together at run time, and writes
 * them to JSON under the same names.
 */
#include "services/ClientActivity.h"

// The number of members of each kind, such as "string1" to "string5".
static constexpr int kPlaces = 5;

Ref<ClientActivity> ClientActivity::put(const char* kind, int& index, const Value& value)
{
    // The index goes on counting past the limit: a sixth text makes it 6, so toJSONObject() has to
    // cap it.
    if (++index <= kPlaces)
        setReflectedProperty(Text(kind) + index, value);
    return this;
}

Ref<JSONObject> ClientActivity::toJSONObject()
{
    auto json = BaseOrvixRPCObject::toJSONObject();
    json->putInt("roomOrLobbyId", toInt32(roomOrLobbyId));
    for (auto [kind, count] :
        {std::pair{"string", stringIndex}, {"int", intIndex}, {"number", numberIndex}, {"boolean", booleanIndex}})
        for (int place = 1; place <= std::min(count, kPlaces); ++place)
            json->putAny(Text(kind) + place, getReflectedProperty(Text(kind) + place));
    return json;
}
