#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// What the server sets for the program.
class SystemParam : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text key, value;

    Text toString() const override { return "SystemParam{_key=" + key + ",_value=" + value + "}"; }
};

// An entry of the free properties that rooms and spins carry.
class Property : public BaseOrvixRPCObject {
    CLASS()
public:
    WIRE Text key, value;
};
