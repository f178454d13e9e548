#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Something that travels with a spin request; the server tells the kinds apart by their type ids.
class SpinRequestExtraData : public BaseOrvixRPCObject {
    CLASS()
};

class UpdateFastPlayRequest : public SpinRequestExtraData {
    CLASS()
public:
    explicit UpdateFastPlayRequest(bool fastPlayMode = false) : fastPlayMode(fastPlayMode) {}

    SENT bool fastPlayMode;
};
