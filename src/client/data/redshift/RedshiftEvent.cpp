/*
 * Fills an event's numbered members by name. The single-value calls advance a counter per kind and
 * return the event for chaining, while the list calls write all ten places and leave the counters
 * alone.
 */
#include "data/redshift/RedshiftEvent.h"

static constexpr int kEventPlaces = 10;

// Sets the member "string3" of the event for the kind "string" and the place 3. Ignores places beyond the last one.
static void setNumberedMember(RedshiftEvent& event, const char* kind, int place, const Value& value)
{
    if (place >= 1 && place <= kEventPlaces)
        event.setReflectedProperty(Text(kind) + place, value);
}

Ref<RedshiftEvent> RedshiftEvent::logString(Text text)
{
    // Counts before writing, so the first text goes to string1. An eleventh call still raises the
    // counter but stores nothing.
    setNumberedMember(*this, "string", ++stringIndex, text);
    return this;
}

Ref<RedshiftEvent> RedshiftEvent::logNumber(double number)
{
    setNumberedMember(*this, "number", ++numberIndex, number);
    return this;
}

Ref<RedshiftEvent> RedshiftEvent::logLongString(Text text)
{
    longString = std::move(text);
    return this;
}

Ref<RedshiftEvent> RedshiftEvent::logCoins(double amount)
{
    coins = amount;
    return this;
}

void RedshiftEvent::logStrings(Rest texts)
{
    for (int i = 0; i < kEventPlaces; ++i)
        setNumberedMember(*this, "string", i + 1, texts->valueAt(i));
}

void RedshiftEvent::logNumbers(Rest numbers)
{
    // For the numbers 5 and 7, number3 to number10 become 0, not the NaN of an unset member.
    for (int i = 0; i < kEventPlaces; ++i)
        setNumberedMember(*this, "number", i + 1, i < numbers->size() ? numbers->valueAt(i) : Value(0));
}
