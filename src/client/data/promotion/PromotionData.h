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
    static Text toString_(Ref<PromotionClaimStatus> status) { return status ? status->name() : nullptr; }
    // Of a code that exists.
    PROPERTY bool isClaimImpossible() const { return this != GoodToClaim.ref() && this != FailNotExist.ref(); }
};

// What the player's promotion code gives. One of a status that this version doesn't know is left out of its answer.
class PromotionData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text promotionCode;
    RECEIVED Ref<PromotionClaimStatus> status;
    PROPERTY Ref<MiniGameData> miniGameData() const { return _miniGameData; }

    PROPERTY bool seenByUser() const { return _seenByUser; }
    void markSeenByUser() { _seenByUser = true; }

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    RECEIVED_AS("miniGameData") Ref<MiniGameData> _miniGameData;
    bool _seenByUser = false;
};

class GetPromotionUserDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit GetPromotionUserDataRequest(Text code = nullptr) : code(std::move(code)) {}
    SENT Text code;
};

class GetPromotionUserDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<PromotionData> promotionData;
};

class ClaimPromotionResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userBalance = 0;
};

class ClaimPromotionRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ClaimPromotionRequest(Text code = nullptr) : code(std::move(code)) {}
    SENT Text code;

    // Called with the answer that grants the prize, or with null.
    Function<void(Ref<ClaimPromotionResponse>)> onEnded;
};
