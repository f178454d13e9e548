/*
 * Writes a record's member through reflection, under a name built from kind and place.
 */
#include "data/redshift/NumberedMembers.h"

static constexpr int kEventPlaces = 10;

void setNumberedMember(Object& record, const char* kind, int place, const Value& value)
{
    if (place >= 1 && place <= kEventPlaces)
        record.setReflectedProperty(Text(kind) + place, value);
}
