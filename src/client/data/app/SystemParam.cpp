/*
 * Looks up named values in a list and returns them as text or numbers. integerOf and numberOf get
 * their text from textOf, which relies on find, and let parse turn it into a number or an error.
 */
#include "data/app/SystemParam.h"

#include "common/utils/ListSearch.h"

Ref<Property> Property::find(const Ref<List<Ref<Property>>>& properties, const Text& key)
{
    return firstIn(properties, [&](const Property& property) { return property.key == key; });
}

Text Property::textOf(const Ref<List<Ref<Property>>>& properties, const Text& key, const Text& defaultValue)
{
    auto property = find(properties, key);
    return property ? property->value : defaultValue;
}

static double parse(double (*read)(std::string_view), const char* type, const Text& key, const Text& value)
{
    double number = read(value.view());
    if (std::isnan(number))
        throw Error(Text("Illegal ") + type + " value for property '" + key + "' - " + value);
    return number;
}

int Property::integerOf(const Ref<List<Ref<Property>>>& properties, const Text& key, int defaultValue)
{
    // Without a default, textOf returns null both for a missing property and for one whose value
    // is null, so defaultValue applies to both.
    Text value = textOf(properties, key);
    return value.isNull() ? defaultValue : toInt32(parse(leadingInteger, "int", key, value));
}

double Property::numberOf(const Ref<List<Ref<Property>>>& properties, const Text& key, double defaultValue)
{
    Text value = textOf(properties, key);
    return value.isNull() ? defaultValue : parse(leadingNumber, "Number", key, value);
}
