/*
 * Plays through a purchase without a real store. purchaseProduct() announces the start, validate()
 * sends the server a request with invented store data a second later, and the outcome arrives in
 * onResponse(), onError() or the cancel handler. The attempt travels through these steps as an
 * argument, so the service itself keeps no state about a running purchase.
 */
#include "services/shop/EmulatorPaymentsService.h"

#include "GameSignals.h"
#include "common/retry/RetryManager.h"
#include "common/utils/GUID.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/lobby/Room.h"
#include "data/shop/ProductOffer.h"
#include "platform/log/Log.h"
#include "pm/shop/PaymentAttempt.h"
#include "rpc/OrvixRPC.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PurchaseRecords.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/rooms/SharedRoomManager.h"

void EmulatorPaymentsService::init(Ref<List<Text>> productIds)
{
    _productIds = productIds;
    // There is no store to wait for, so the service reports at once that it is ready. The product
    // ids are only kept for storeProductIds(); purchases aren't checked against them.
    SharedMap::invoke("PaymentsService.initialized");
}

void EmulatorPaymentsService::purchaseProduct(Ref<PaymentAttempt> attempt)
{
    GameSignals::instance->paymentProcessing->dispatch(PaymentType::Purchase);
    attempt->paymentStarted->dispatch();
    TimeoutHelper::invokeLater({this, &EmulatorPaymentsService::validate, attempt}, 1000);
}

void EmulatorPaymentsService::validate(Ref<PaymentAttempt> attempt)
{
    // The manager's instance is read only while it is active. Without a room, the request carries
    // room id 0.
    auto room = SharedRoomManager::isActive() ? SharedRoomManager::instance->room() : nullptr;
    // New GUIDs stand where MobilePaymentTask sends the store's product id, receipt and
    // transaction id. The receipt is scrambled in the same way as there.
    auto request =
        make<MobilePurchaseRequest>(attempt->product->id, GUID::create(), PaymentsService::scramble(GUID::create()),
            GUID::create(), HostVarsManager::getString("emulatedStoreSource", "xztvrlyb915"), room ? room->id : 0,
            attempt->purchaseSession ? attempt->purchaseSession->origin() : Text());
    make<OrvixRPC>("mobileShopFacade", "doPurchase", request)
        ->withRetries(RetryType::Prompt)
        ->addCallback({this, [this, attempt](Ref<MobilePurchaseResponse> response) { onResponse(attempt, response); }})
        ->onError({this,
            [this, attempt](Ref<OrvixRPCError> error) {
                onError(attempt, error->errorMessage);
                return true;
            }})
        ->onCancel({this,
            [attempt] {
                // Cancelling is not reported as an error. Only the two cancel signals are
                // dispatched.
                GameSignals::instance->paymentCanceled->dispatchInTurns();
                attempt->paymentCanceled->dispatchInTurns();
            }})
        ->call();
}

void EmulatorPaymentsService::onResponse(Ref<PaymentAttempt> attempt, Ref<MobilePurchaseResponse> response)
{
    // A missing response is handled like a refused purchase, so the code below can rely on the
    // response.
    if (!response || !response->success)
        return onError(attempt, "Server Result success=false");
    auto message = PaymentSuccessMessage::of(attempt->product->id, response, attempt->dateCreated);
    // Both signals get the same message, first the one for the whole game and then the attempt's,
    // in the order that IMobilePaymentsService promises.
    GameSignals::instance->paymentSuccess->dispatchInTurns(message);
    attempt->paymentSuccess->dispatchInTurns(message);
    // An attempt can come without a session. validate() then sends an empty origin, and nothing is
    // logged here.
    if (attempt->purchaseSession)
        attempt->purchaseSession->logPlayerPurchased(response->paymentId);
}

void EmulatorPaymentsService::onError(Ref<PaymentAttempt> attempt, Text message)
{
    Log(record).error("onMobilePurchaseServerResponseError: {0}", message);
    PaymentsService::fail(attempt, message);
}
