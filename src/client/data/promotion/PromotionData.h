#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MiniGameData;

// What a promotion code is worth to this player.
class PromotionClaimStatus : public Enum {
    CLASS()
public:
    static Constant<PromotionClaimStatus> GoodToClaim, FailNotExist, FailExpired, FailPromotionAvailableOnlyForWeb,
        FailPromotionAvailableOnlyForMobile, AlreadyClaimed;

    // Null for null; an error for another name.
    static Ref<PromotionClaimStatus> fromString(Text name) { return constantNamed<PromotionClaimStatus>(name); }
    // Of a code that exists.
    PROPERTY bool isClaimImpossible() const { return this != GoodToClaim.ref() && this != FailNotExist.ref(); }
};

// What the player's promotion code gives.
class PromotionData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text promotionCode;
    RECEIVED Ref<PromotionClaimStatus> status;
    PROPERTY Ref<MiniGameData> miniGameData() const { return _miniGameData; }

    PROPERTY bool seenByUser() const { return _seenByUser; }
    void markSeenByUser() { _seenByUser = true; }

private:
    RECEIVED_AS("miniGameData") Ref<MiniGameData> _miniGameData;
    bool _seenByUser = false;
};

class ClaimPromotionRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ClaimPromotionRequest(Text code = nullptr) : code(std::move(code)) {}
    SENT Text code;
};

class ClaimPromotionResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userBalance = 0;
};
