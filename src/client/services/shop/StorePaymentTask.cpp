/*
 * Holds the part of a purchase that doesn't depend on the store. begin() announces the attempt and
 * lets the subclass ask its store; the subclass then has the server check the purchase through
 * validate() and sendToServer(), and one of the completeWith methods tells the listeners. They all
 * lead to endFlow(), which informs the service once. The field attempt is null for a pending
 * purchase, so the final steps check it before they use it.
 */
#include "services/shop/StorePaymentTask.h"

#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/redshift/RedshiftEvent.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/PlayerLoggingPm.h"
#include "pm/RedshiftEventPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "pm/shop/ShopPm.h"
#include "rpc/OrvixRPC.h"
#include "runtime/Turn.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PaymentsService.h"
#include "services/shop/PurchaseRecords.h"
#include "ui/rooms/SharedRoomManager.h"

static constinit Log logger(StorePaymentTask::record);

static constexpr int kRetryDelayMs = 1000;

namespace {

// Ends the flow even if a listener throws an error.
struct FlowEnd {
    std::function<void()> end;
    // Runs when the enclosing scope is left, so an object declared first in a method ends the flow
    // after all its other steps. Destructors are noexcept by default, so no error may escape from
    // here.
    ~FlowEnd() { turn(end); }
};

} // namespace

// ---- PurchaseDeveloperPayload ----

Text PurchaseDeveloperPayload::toDeveloperPayload(double productOfferId, double dynamicAssetId, Text assetName)
{
    // Room 0 stands for the lobby.
    int roomId = SharedRoomManager::isActive() ? SharedRoomManager::instance->roomId() : 0;
    return make<PurchaseDeveloperPayload>(productOfferId, dynamicAssetId, roomId, assetName)
        ->generateDeveloperPayload();
}

Text PurchaseDeveloperPayload::generateDeveloperPayload() const
{
    // Offer 12 without an asset, bought in room 7 under the name "x", gives "12|0|7|x". The order
    // must match fromDeveloperPayload(), which reads the fields by position.
    return Text::of(productOfferId) + "|" + dynamicAssetId + "|" + roomId + "|" + assetName;
}

Ref<PurchaseDeveloperPayload> PurchaseDeveloperPayload::fromDeveloperPayload(Text text)
{
    // The caller gets an object in any case; an offer id of -1 shows that there was no payload.
    if (text.isNull()) {
        logger.error("Failed to parse Developer payload: {0}", text);
        return make<PurchaseDeveloperPayload>(-1, -1, 0, "dummy-asset-name");
    }
    auto fields = text.split("|");
    // A short text is accepted: a missing number becomes NaN and a missing name a null Text, so
    // "12" still yields offer 12.
    auto number = [&](size_t at) { return at < fields.size() ? wholeNumber(fields[at].view()) : NaN; };
    return make<PurchaseDeveloperPayload>(number(0), number(1), number(2), fields.size() > 3 ? fields[3] : Text());
}

// ---- Steps ----

StorePaymentTask::StorePaymentTask(Text store, int id) : _store(store), _id(id), _startTime(CoreUtils::getTimer2())
{
    log("Created");
}

void StorePaymentTask::begin(Ref<PaymentAttempt> paymentAttempt, const std::function<void()>& askStore)
{
    try {
        auto offer = paymentAttempt->product;
        logForPlayer(Text("Start Purchase process - offerId: ") + offer->id + ", price: " + offer->price());
        count(event("start")->logNumber(offer->id)->logNumber(offer->price()));
        attempt = paymentAttempt;
        // Replaces the time set by the constructor, so the reported duration counts from the
        // creation of the attempt. A task that doesn't pass through here keeps the time of its own
        // creation.
        _startTime = attempt->dateCreated;
        GameSignals::instance->paymentProcessing->dispatch(PaymentType::Purchase);
        attempt->paymentStarted->dispatch();
        // Comes last, so that listeners know of the start before the store can answer.
        askStore();
    } catch (const std::exception& error) {
        FlowEnd atLast{[this] { endFlow(); }};
        reportError("#MOBILE_PAYMENT_PURCHASE_PRODUCT_FAILED#_error=" + Error::from(error).message());
        // Uses the parameter, because the field attempt is still null if one of the first lines
        // has thrown.
        PaymentsService::fail(paymentAttempt, "MOBILE_PAYMENT_PURCHASE_PRODUCT_FAILED");
    }
}

Text StorePaymentTask::createPayload() const
{
    // Needs attempt, which begin() sets before it calls askStore. Without a session the payload
    // carries asset 0 and no name.
    auto session = attempt->purchaseSession;
    return PurchaseDeveloperPayload::toDeveloperPayload(
        attempt->product->id, session ? session->assetId : 0, session ? session->name : Text());
}

// Rebuilds a payload from the store's product id alone. It names just the offer; the other fields
// take the constructor's defaults. Returns null if the shop isn't loaded, the id is null or no
// offer matches.
Text StorePaymentTask::guessPayload(Text storeProductId)
{
    auto shop = ShopPm::instance;
    auto offer = shop && shop->shop && storeProductId ? shop->getProductOfferByStoreProductId(storeProductId) : nullptr;
    return offer ? make<PurchaseDeveloperPayload>(offer->id)->generateDeveloperPayload() : nullptr;
}

// An error in the step ends the flow with the given code instead of leaving the task open. Only
// errors derived from std::exception are caught.
void StorePaymentTask::guard(const char* code, const std::function<void()>& step)
{
    try {
        step();
    } catch (const std::exception& error) {
        completeWithError(code, "error=" + Error::from(error).message());
    }
}

void StorePaymentTask::reportStoreSuccess()
{
    logForPlayer("Purchase at Store Succeed, Updating Server");
    count(event("store_succeed"));
}

void StorePaymentTask::sendToServer(Ref<OrvixRPC> call)
{
    auto onError = [this](Ref<OrvixRPCError> error) {
        onErrorFromServer(error->errorMessage);
        return true;
    };
    // An error leads to a retry, while a cancelled call ends the flow at once.
    call->onError({this, onError})->onCancel({this, &StorePaymentTask::completeWithCancel})->call();
}

void StorePaymentTask::onErrorFromServer(Text message)
{
    reportError(message);
    // Each retry runs the subclass's validate() again. Errors are reported one by one, even if a
    // later retry succeeds.
    if (++_retryCount <= MAX_RETRIES)
        TimeoutHelper::invokeLater({this, &StorePaymentTask::validate}, kRetryDelayMs);
    else
        completeWithError("MOBILE_PAYMENT_SERVER_ERROR", message);
}

// ---- Ends ----

void StorePaymentTask::completeWithSuccess(Ref<MobilePurchaseResponse> response)
{
    FlowEnd atLast{[this] { endFlow(); }};
    logForPlayer("Purchase Completed Successful");
    count(event("completed"));
    // The offer's id comes from the response, because a pending purchase has no attempt to take it
    // from.
    auto message = PaymentSuccessMessage::of(response->productOfferId, response, _startTime);
    message->mayBeCreditedAlready = !attempt;
    if (attempt && attempt->purchaseSession)
        turn([&] { attempt->purchaseSession->logPlayerPurchased(response->paymentId); });
    GameSignals::instance->paymentSuccess->dispatchInTurns(message);
    if (attempt)
        attempt->paymentSuccess->dispatchInTurns(message);
}

void StorePaymentTask::completeWithStoreFailure(Text error, const std::vector<Text>& details)
{
    // Each failed purchase is logged and counted, but only the last description is passed on. With
    // no details the loop does nothing, and the flow still ends with an error.
    Text description;
    for (auto& each : details) {
        logForPlayer("Purchase Failed. error: " + error);
        count(event("failed")->logLongString(error));
        log(_store + " Payment PurchaseFailed");
        description = _store + " Payment Purchase Failed. purchase=" + each;
        logError(description);
    }
    completeWithError("PURCHASE_FAIL_EVENT", description);
}

void StorePaymentTask::completeWithError(Text code, Text description)
{
    FlowEnd atLast{[this] { endFlow(); }};
    logForPlayer("Purchase Error From Server. error: " + code);
    count(event("error_from_server"));
    // Code "X" and description "y" give "#MOBILE_PAYMENT_FAILED__X#_y", to which reportError()
    // adds the purchase.
    reportError("#MOBILE_PAYMENT_FAILED__" + code + "#_" + description);
    PaymentsService::fail(attempt, code);
}

// A cancelled purchase is counted, but not reported as a client error.
void StorePaymentTask::completeWithCancel()
{
    FlowEnd atLast{[this] { endFlow(); }};
    logForPlayer("Purchase Cancelled");
    count(event("cancelled"));
    GameSignals::instance->paymentCanceled->dispatchInTurns();
    if (attempt)
        attempt->paymentCanceled->dispatchInTurns();
}

void StorePaymentTask::endFlow()
{
    // Several paths can lead here, such as a FlowEnd and a timer from endFlowLater(). The flag is
    // set before the service is told, so even a nested call returns at once.
    if (std::exchange(_hasEnded, true))
        return;
    log("Complete Payment flow");
    tellServiceOfEnd();
}

void StorePaymentTask::endFlowLater(int milliseconds)
{
    // If the flow ends in another way before the time is up, the late call has no effect.
    TimeoutHelper::invokeLater({this, &StorePaymentTask::endFlow}, milliseconds);
}

// ---- Reports ----

void StorePaymentTask::log(Text line) const { logger.info("id={0}: {1}", _id, line); }
void StorePaymentTask::logError(Text line) const { logger.error("id={0}: {1}", _id, line); }

void StorePaymentTask::logForPlayer(Text line) const
{
    PlayerLoggingPm::instance()->logEvent(_store + " Payment - " + line, "payment");
}

Ref<RedshiftEvent> StorePaymentTask::event(Text name) const
{
    // Store "Mobile" and name "start" give "mobile_payment_start".
    return make<RedshiftEvent>(_store.toLower() + "_payment_" + name);
}

void StorePaymentTask::count(Ref<RedshiftEvent> event)
{
    // The store can call this during a restart, when there is no such object.
    if (auto analysts = RedshiftEventPm::instance)
        analysts->logEvent(event);
}

void StorePaymentTask::reportError(Text text) const
{
    // The subclass describes its purchase, so the report fits the store in use.
    text += ", purchase=" + purchaseDetails();
    ClientActivityPm::staticLogClientError(text);
    logError(text);
}
