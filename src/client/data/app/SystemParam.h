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

    // These look up a value by its name in a list, which may be null. If a name occurs twice, the first one counts.
    UNLISTED static Ref<Property> find(const Ref<List<Ref<Property>>>& properties, const Text& key);
    UNLISTED static Text textOf(
        const Ref<List<Ref<Property>>>& properties, const Text& key, const Text& defaultValue = nullptr);
    // These return the number that the value begins with, and throw an error if it doesn't begin with one.
    UNLISTED static int integerOf(const Ref<List<Ref<Property>>>& properties, const Text& key, int defaultValue);
    UNLISTED static double numberOf(const Ref<List<Ref<Property>>>& properties, const Text& key, double defaultValue);
};
