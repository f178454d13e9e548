#pragma once

#include "data/app/SystemParam.h"

// A class for objects with additional named values. If a name appears twice, the first value counts.
class PropertyObject : public BaseOrvixRPCObject {
    CLASS()
public:
    WIRE Ref<List<Ref<Property>>> properties = make<List<Ref<Property>>>();

    Ref<List<Ref<Property>>> getProperties() const { return properties; }
    bool hasProperty(Text key) const { return bool(Property::find(properties, key)); }
    Text getProperty(Text key, Text defaultValue = nullptr) const
    {
        return Property::textOf(properties, key, defaultValue);
    }
    // These functions return a value as a number. They throw an error if the value doesn't begin with a number.
    int getPropertyInt(Text key, int defaultValue = 0) const
    {
        return Property::integerOf(properties, key, defaultValue);
    }
    double getPropertyNumber(Text key, int defaultValue = 0) const
    {
        return Property::numberOf(properties, key, defaultValue);
    }
};
