/*
 * Looks up named values and converts them to numbers. The getters all go through findProperty, so
 * they agree on which entry counts for a key.
 */
#include "data/slot/PropertyObject.h"

#include "common/utils/ListSearch.h"
#include "data/app/SystemParam.h"

Ref<Property> PropertyObject::findProperty(const Text& key) const
{
    return firstIn(properties, [&](const Property& property) { return property.key == key; });
}

bool PropertyObject::hasProperty(Text key) const { return bool(findProperty(key)); }

Text PropertyObject::getProperty(Text key, Text defaultValue) const
{
    auto property = findProperty(key);
    return property ? property->value : defaultValue;
}

int PropertyObject::getPropertyInt(Text key, int defaultValue) const
{
    Text value = getProperty(key);
    // The default replaces a missing property and also one whose value is null. Since an int
    // default can't be NaN, only a value that is present can cause the error below.
    double number = value.isNull() ? defaultValue : leadingInteger(value.view());
    // This has to come before the conversion, as an int can't hold NaN.
    if (std::isnan(number))
        throw Error("Illegal int value for property '" + key + "' - " + value);
    return toInt32(number);
}

double PropertyObject::getPropertyNumber(Text key, int defaultValue) const
{
    Text value = getProperty(key);
    double number = value.isNull() ? defaultValue : leadingNumber(value.view());
    if (std::isnan(number))
        throw Error("Illegal Number value for property '" + key + "' - " + value);
    return number;
}
