/*
 * Pairs the name of a symbol with its whole-number weight.
 */
#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class SymbolWeight : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text symbolName;
    RECEIVED int weight = 0;
};
