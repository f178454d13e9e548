#pragma once

#include "common/gui/Destroyable.h"

class MobilePurchaseRequest;
class MobilePurchaseResponse;
class OrvixRPC;
class PaymentAttempt;
class RedshiftEvent;

// Ties a purchase at a store to the offer, and to where it was made. As a text: "31|7|0|ShopPopup".
class PurchaseDeveloperPayload : public Object {
    CLASS()
public:
    explicit PurchaseDeveloperPayload(
        double productOfferId = 0, double dynamicAssetId = 0, double roomId = 0, Text assetName = nullptr)
        : productOfferId(productOfferId), dynamicAssetId(dynamicAssetId), roomId(roomId), assetName(assetName)
    {
    }
    // With the room that the player is in.
    static Text toDeveloperPayload(double productOfferId, double dynamicAssetId, Text assetName);
    // What is missing is NaN, or null.
    static Ref<PurchaseDeveloperPayload> fromDeveloperPayload(Text text);
    Text generateDeveloperPayload() const;

    const double productOfferId, dynamicAssetId;
    // 0 for the lobby.
    const double roomId;
    const Text assetName;
};

// One purchase on its way from a real store through the game server's check to the player, or one that an earlier run
// has left. What is paid for stays with the store until the server has accepted it, so that a later start finds it.
class StorePaymentTask : public Object, public virtual Destroyable {
    CLASS()
public:
    static constexpr int MAX_RETRIES = 2;

    virtual void startPurchase(Ref<PaymentAttempt> paymentAttempt) = 0;
    PROPERTY int id() const { return _id; }
    // destroy() only makes it deaf to the store: a check that is under way goes on to its end.
    // Takes up the call or the wait that a restart has dropped, if there is one.
    void resume();

protected:
    // The store's name begins the lines for the server's log, and the analysts' events: "Mobile" or "Windows".
    StorePaymentTask(Text store, int id);

    // ---- What a store's task supplies ----
    // One try, which ends in sendToServer() or in an end of the flow.
    virtual void validate() = 0;
    virtual Text purchaseDetails() const = 0;
    virtual void tellServiceOfEnd() = 0;

    // ---- Steps ----
    // Tells all of the start, and then runs the request to the store. An error ends the flow.
    UNLISTED void begin(Ref<PaymentAttempt> paymentAttempt, const std::function<void()>& askStore);
    // Of the attempt's offer.
    Text createPayload() const;
    // Of the shop's offer for the product, for a purchase that has lost its own; null when there is none.
    static Text guessPayload(Text storeProductId);
    // Ends the flow with that code if the step fails.
    UNLISTED void guard(const char* code, const std::function<void()>& step);
    void reportStoreSuccess();
    void sendToServer(Ref<OrvixRPC> call);
    // Tries again, twice.
    virtual void onErrorFromServer(Text message);

    // ---- Ends ----
    void completeWithSuccess(Ref<MobilePurchaseResponse> response);
    // With the details of each purchase that has failed; at least one.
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

    // Null for a purchase that was left.
    Ref<PaymentAttempt> attempt;

private:
    void reportError(Text text) const;
    void onRestart();
    void validateAgain();

    Text _store;
    int _id;
    int _startTime;
    int _retryCount = 0;
    bool _hasEnded = false, _hasSeenRestart = false;
    // What is to be done if a restart drops what it waits for; and after it has.
    Function<void()> _recovery, _dueRecovery;
};
