#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Returns true if the first object belongs to an earlier call than the second one. The answers to two calls can cross.
// Then what the later call has brought must stay.
inline bool isFromEarlierCall(const BaseOrvixRPCObject& object, const BaseOrvixRPCObject& other)
{
    return object.callTimes().sent < other.callTimes().sent;
}
