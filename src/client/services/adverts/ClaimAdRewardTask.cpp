/*
 * Asks the server for the reward of a video offer and announces the outcome through the payment
 * signals. claim sends the request, and onResponse either schedules another claim or reports the
 * success. Errors, cancellation and the last refusal also lead to end, which completes the task.
 * Tasks stay in the static list _running until then, so that resumeInterrupted can execute the
 * outdated ones again after a restart.
 */
#include "services/adverts/ClaimAdRewardTask.h"

#include "GameSignals.h"
#include "common/ApplicationExecution.h"
#include "common/retry/RetryManager.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "platform/log/Log.h"
#include "pm/XpPromotionPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCError.h"
#include "runtime/Turn.h"
#include "services/adverts/RewardedVideoShowing.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "services/shop/PaymentType.h"
#include "services/shop/PaymentsService.h"
#include "services/shop/PurchaseRecords.h"

constexpr int kClaimTries = 3;
// The delay between two requests.
constexpr int kBetweenClaimsMs = 2000;

ClaimAdRewardTask::ClaimAdRewardTask(double productOfferId, Ref<PurchaseSession> purchaseSession, int startTime)
    : _productOfferId(productOfferId), _purchaseSession(purchaseSession), _startTime(startTime)
{
}

void ClaimAdRewardTask::executeImpl(Ref<ExecutionContext>)
{
    if (!_running)
        _running = make<List<Ref<ClaimAdRewardTask>>>();
    // A resumed task passes here again and is already in the list.
    if (!_running->contains(this))
        _running->push(this);
    GameSignals::instance->paymentProcessing->dispatchInTurns(PaymentType::VideoAd);
    // A disposed call can't be continued, so a new request is sent, which counts as a further try.
    if (!_call || _call->isDisposed())
        return claim();
    // A restart has interrupted this call. The server may have paid already, so it must get the same request again.
    _call->setRetryId(0);
    _call->withRetries(RetryType::Prompt)->onRetryResponse(RetryResponse::createRetry());
}

void ClaimAdRewardTask::resumeInterrupted()
{
    if (!_running)
        return;
    // Runs over a copy, because a task that ends removes itself from _running.
    for (auto task : _running->copy())
        if (ApplicationExecution::isTaskOutdated(task)) {
            // The session belongs to the time before the restart, like its listeners.
            task->_purchaseSession = nullptr;
            task->execute();
        }
}

void ClaimAdRewardTask::claim()
{
    // The second argument is true only for the third and last request.
    auto request = make<ClaimAdRewardRequest>(_productOfferId, ++_tries == kClaimTries);
    _call = make<OrvixRPC>("adRewardFacade", "claimAdReward", request);
    _call->withRetries(RetryType::Prompt)
        ->addCallback({this, &ClaimAdRewardTask::onResponse})
        ->onError({this, &ClaimAdRewardTask::onError})
        ->onCancel({this, &ClaimAdRewardTask::onCanceled})
        ->call();
}

void ClaimAdRewardTask::onResponse(Ref<ClaimAdRewardResponse> response)
{
    if (!response->success) {
        // Refusals of the first and second request each lead to a new one after 2000 ms. The third
        // refusal ends in fail.
        if (_tries < kClaimTries)
            TimeoutHelper::invokeLater({this, &ClaimAdRewardTask::claim}, kBetweenClaimsMs);
        else
            fail("the server has not confirmed the video");
        return;
    }
    if (response->xpPromotion)
        XpPromotionPm::instance->setXpPromotion(response->xpPromotion);
    // Null after a restart. The purchase is then not logged in the session, but the success is
    // still announced.
    if (_purchaseSession)
        turn([&] { _purchaseSession->logPlayerPurchased(response->paymentId); });
    GameSignals::instance->paymentSuccess->dispatchInTurns(
        PaymentSuccessMessage::of(_productOfferId, response, _startTime));
    end();
}

bool ClaimAdRewardTask::onError(Ref<OrvixRPCError> error)
{
    fail(error->errorMessage);
    return true;
}

void ClaimAdRewardTask::onCanceled()
{
    GameSignals::instance->paymentCanceled->dispatchInTurns();
    end();
}

void ClaimAdRewardTask::fail(Text reason)
{
    Log(record).error("The player doesn't get the reward for offer {0}: {1}", _productOfferId, reason);
    PaymentsService::fail(nullptr, reason);
    end();
}

void ClaimAdRewardTask::end()
{
    // If the task stayed in the list, a later resumeInterrupted could execute it again although it
    // has ended.
    _running->remove(this);
    dispatchComplete();
}
