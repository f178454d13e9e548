#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A named setting of the server for the whole application.
class SystemParam : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text key, value;

    Text toString() const override { return "SystemParam{_key=" + key + ",_value=" + value + "}"; }
};

// A named value that belongs to a room or a spin.
class Property : public BaseOrvixRPCObject {
    CLASS()
public:
    WIRE Text key, value;

    // These functions find a value by its name. The list can be null. If a name appears twice, the first value counts.
    UNLISTED static Ref<Property> find(const Ref<List<Ref<Property>>>& properties, const Text& key);
    UNLISTED static Text textOf(
        const Ref<List<Ref<Property>>>& properties, const Text& key, const Text& defaultValue = nullptr);
    // These functions find a value by its name and return the number at its beginning. They throw an error if the value
    // doesn't begin with a number.
    UNLISTED static int integerOf(const Ref<List<Ref<Property>>>& properties, const Text& key, int defaultValue);
    UNLISTED static double numberOf(const Ref<List<Ref<Property>>>& properties, const Text& key, double defaultValue);
};
