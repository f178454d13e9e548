#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Claims the prize of a hidden object that the player has touched.
class HiddenObjectsObjectClaimRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit HiddenObjectsObjectClaimRequest(Text sessionId = nullptr) : sessionId(std::move(sessionId)) {}

    SENT Text sessionId;
};

class HiddenObjectsObjectClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userBalance = 0;
};
