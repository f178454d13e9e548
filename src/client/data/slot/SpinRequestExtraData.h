#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Additional data in a spin request. Features derive their own classes from it.
class SpinRequestExtraData : public BaseOrvixRPCObject {
    CLASS()
};

class UpdateFastPlayRequest : public SpinRequestExtraData {
    CLASS()
public:
    explicit UpdateFastPlayRequest(bool fastPlayMode = false) : fastPlayMode(fastPlayMode) {}

    SENT bool fastPlayMode;
};
