#include "services/shop/StorePaymentsService.h"

#include "common/ApplicationRestartSignal.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "services/shop/StorePaymentTask.h"

bool StorePaymentsService::beginInit(Ref<List<Text>> ids)
{
    if (initialized || std::exchange(initializing, true))
        return false;
    if (ids)
        productIds = ids;
    ApplicationRestartSignal::signal()->add(this, &StorePaymentsService::onRestart);
    Log(record).info("Init. productIds: {0}", productIds->toString());
    return true;
}

void StorePaymentsService::refuse(Ref<PaymentAttempt> attempt, Text marker, Text code, Text description)
{
    Text text = marker + code + "#_" + description + ", purchase=<Null Purchase>";
    ClientActivityPm::staticLogClientError(text);
    Log(record).error("{0}", text);
    if (attempt)
        PaymentsService::fail(attempt, code);
}

void StorePaymentsService::makeCurrent(Ref<StorePaymentTask> task)
{
    // A new player is in a room, and can buy something before the lobby is opened for the first time.
    processPendingWhenReady = true;
    if (auto earlier = std::exchange(paymentTask, task))
        earlier->destroy();
}

void StorePaymentsService::paymentFlowEnded(Ref<StorePaymentTask> task)
{
    Log(record).info("paymentFlowEnded. paymentTaskId={0}", task->id());
    task->destroy();
    if (task == paymentTask)
        paymentTask = nullptr;
    else
        Log(record).error("completed flow of paymentTask {0}, currentPaymentTask is{1}, this shouldn't happen",
            task->id(), paymentTask ? Text::of(paymentTask->id()) : "");
    continueWithPending();
}

// A restart ends the calls and timers of the task, and the room or popup that the purchase was made in is gone.
void StorePaymentsService::onRestart()
{
    processPendingWhenReady = false;
    if (auto task = std::exchange(paymentTask, nullptr)) {
        task->destroy();
        leavePending(task);
    }
}

void StorePaymentsService::processPendingPurchasesWhenReady()
{
    processPendingWhenReady = true;
    continueWithPending();
}

void StorePaymentsService::becomeReadyForPending()
{
    readyToProcessPendingPurchases = true;
    continueWithPending();
}

void StorePaymentsService::continueWithPending()
{
    if (readyToProcessPendingPurchases && processPendingWhenReady)
        processPendingPurchases();
}
