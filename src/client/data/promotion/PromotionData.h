#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MiniGameData;

// Says whether the player can use a promotion code.
class PromotionClaimStatus : public Enum {
    CLASS()
public:
    static Constant<PromotionClaimStatus> GoodToClaim, FailNotExist, FailExpired, FailPromotionAvailableOnlyForWeb,
        FailPromotionAvailableOnlyForMobile, AlreadyClaimed;

    // Returns the status with this name, or null if the name is null. Throws an error for unknown names.
    static Ref<PromotionClaimStatus> fromString(Text name) { return constantNamed<PromotionClaimStatus>(name); }
    static Text toString_(Ref<PromotionClaimStatus> status) { return status ? status->name() : nullptr; }
    // Whether the code exists but can't be used.
    PROPERTY bool isClaimImpossible() const { return this != GoodToClaim.ref() && this != FailNotExist.ref(); }
};

// The reward for a promotion code. If its status is unknown to this version of the application, it is left out of the
// response.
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

    // Called with the response, or with null if the prize could not be claimed.
    Function<void(Ref<ClaimPromotionResponse>)> onEnded;
};
