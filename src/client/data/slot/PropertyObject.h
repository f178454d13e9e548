#pragma once

#include "data/app/SystemParam.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

// Carries values for which its class has no fields. Of two with one key the first counts.
class PropertyObject : public BaseOrvixRPCObject {
    CLASS()
public:
    WIRE Ref<List<Ref<Property>>> properties = make<List<Ref<Property>>>();

    Ref<List<Ref<Property>>> getProperties() const { return properties; }
    bool hasProperty(Text key) const;
    Text getProperty(Text key, Text defaultValue = nullptr) const;
    // The number that the value begins with; an error when it begins with none.
    int getPropertyInt(Text key, int defaultValue = 0) const;
    double getPropertyNumber(Text key, int defaultValue = 0) const;

private:
    Ref<Property> findProperty(const Text& key) const;
};
