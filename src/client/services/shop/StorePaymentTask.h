#pragma once

#include "common/gui/Destroyable.h"

class MobilePurchaseRequest;
class MobilePurchaseResponse;
class OrvixRPC;
class PaymentAttempt;
class RedshiftEvent;

// Connects a purchase in a store to the offer, and to the place where it was made. As a text, it has the form
// "31|7|0|ShopPopup".
class PurchaseDeveloperPayload : public Object {
    CLASS()
public:
    explicit PurchaseDeveloperPayload(
        double productOfferId = 0, double dynamicAssetId = 0, double roomId = 0, Text assetName = nullptr)
        : productOfferId(productOfferId), dynamicAssetId(dynamicAssetId), roomId(roomId), assetName(assetName)
    {
    }
    // Returns the text for a purchase of this offer in the room that the player is in.
    static Text toDeveloperPayload(double productOfferId, double dynamicAssetId, Text assetName);
    // Reads the payload from its text. Missing parts are NaN or null.
    static Ref<PurchaseDeveloperPayload> fromDeveloperPayload(Text text);
    Text generateDeveloperPayload() const;

    const double productOfferId, dynamicAssetId;
    // The room in which the purchase was made; 0 if the player was in the lobby.
    const double roomId;
    const Text assetName;
};

// A single purchase in a real store, from the request until the player has the coins. It can also be one that an
// earlier run has left. A paid purchase stays in the store until the server has accepted it, so that the next start
// finds it.
class StorePaymentTask : public Object, public virtual Destroyable {
    CLASS()
public:
    static constexpr int MAX_RETRIES = 2;

    virtual void startPurchase(Ref<PaymentAttempt> paymentAttempt) = 0;
    PROPERTY int id() const { return _id; }

protected:
    // The name of the store is "Mobile" or "Windows". Lines in the server's log and events for the analysts begin with
    // it.
    StorePaymentTask(Text store, int id);

    // ---- Implemented for each store ----
    // Tries once to have the server accept the purchase. An implementation must call sendToServer(), or end the task.
    virtual void validate() = 0;
    virtual Text purchaseDetails() const = 0;
    virtual void tellServiceOfEnd() = 0;

    // ---- Steps ----
    // Notifies all listeners that the purchase has begun, and then calls askStore. An error ends the task.
    UNLISTED void begin(Ref<PaymentAttempt> paymentAttempt, const std::function<void()>& askStore);
    // Returns the text that connects the purchase with the offer of the attempt (its payload).
    Text createPayload() const;
    // Returns a payload for a purchase that has lost its own, with the shop's offer for this product. Returns null if
    // there is no such offer.
    static Text guessPayload(Text storeProductId);
    // Runs a step of the purchase. If the step fails, the task ends with this error code.
    UNLISTED void guard(const char* code, const std::function<void()>& step);
    void reportStoreSuccess();
    void sendToServer(Ref<OrvixRPC> call);
    // Reports the error, and tries again to have the purchase accepted, at most MAX_RETRIES times.
    virtual void onErrorFromServer(Text message);

    // ---- Ends ----
    void completeWithSuccess(Ref<MobilePurchaseResponse> response);
    // Ends the task after the store has reported a failure. Needs the details of each purchase that has failed. There
    // must be at least one.
    UNLISTED void completeWithStoreFailure(Text error, const std::vector<Text>& details);
    void completeWithError(Text code, Text description);
    void completeWithCancel();
    void endFlow();
    void endFlowLater(int milliseconds);

    void log(Text line) const;
    void logError(Text line) const;
    void logForPlayer(Text line) const;
    Ref<RedshiftEvent> event(Text name) const;
    static void count(Ref<RedshiftEvent> event);

    // The player's attempt to buy something. Null for a pending purchase.
    Ref<PaymentAttempt> attempt;

private:
    void reportError(Text text) const;

    Text _store;
    int _id;
    int _startTime;
    int _retryCount = 0;
    bool _hasEnded = false;
};
