#pragma once

#include "data/dynamiccontent/XpPromotion.h"
#include "data/minigame/MiniGameData.h"
#include "data/shop/PurchasePrice.h"

// Asks the server to check the receipt of a store, and to credit the offer.
class MobilePurchaseRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit MobilePurchaseRequest(double productId = 0, Text storeProductId = nullptr,
        Text transactionReceipt = nullptr, Text transactionId = nullptr, Text source = nullptr,
        double roomIdOrLobby = 0, Text origin = nullptr)
        : productId(productId), storeProductId(storeProductId), transactionReceipt(transactionReceipt),
          transactionId(transactionId), source(source), roomIdOrLobby(roomIdOrLobby), origin(origin)
    {
    }

    // The id of the offer.
    SENT double productId;
    SENT Text storeProductId, transactionReceipt, transactionId, source;
    // The id of the player's room; 0 if the player is in the lobby.
    SENT double roomIdOrLobby;
    SENT Text origin;
};

class MobilePurchaseResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double paymentId = 0, productOfferId = 0;
    RECEIVED bool success = false;
    // The player's balance and VIP points after the purchase.
    RECEIVED double balance = 0, vipScore = 0;
    RECEIVED Ref<List<Ref<MiniGameData>>> miniGameDatas;
    RECEIVED Ref<List<Ref<PaymentExtraData>>> paymentExtraDatas;
};

// Claims an offer that the player has earned by watching a video.
class ClaimAdRewardRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ClaimAdRewardRequest(double productOfferId = 0, bool lastTry = false)
        : productOfferId(productOfferId), lastTry(lastTry)
    {
    }

    SENT double productOfferId;
    SENT bool lastTry;
};

class ClaimAdRewardResponse : public MobilePurchaseResponse {
    CLASS()
public:
    RECEIVED Ref<XpPromotion> xpPromotion;
};

// Confirms a payment on the web. Only scripts send this.
class FacebookPaymentConfirmationRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit FacebookPaymentConfirmationRequest(Text transactionId = nullptr, int attemptCount = 0)
        : transactionId(transactionId), attemptCount(attemptCount)
    {
    }

    SENT Text transactionId;
    int attemptCount;
};

class FacebookPaymentConfirmationResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double paymentId = 0;
    RECEIVED Text transactionId;
    RECEIVED double vipScore = 0, newUserBalance = 0;
    RECEIVED Ref<List<Ref<MiniGameData>>> miniGameDatas;
    RECEIVED Ref<List<Ref<PaymentExtraData>>> paymentExtraDatas;
    int attemptCount = 0;
};
