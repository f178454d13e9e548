/*
 * Runs the purchases of a real store one task at a time and decides when pending ones get their
 * turn. A new task replaces the current one, but the replaced task stays in the list of unfinished
 * tasks until paymentFlowEnded() or a restart takes it out. Pending purchases wait for two flags,
 * which can be set in either order.
 */
#include "services/shop/StorePaymentsService.h"

#include "common/ApplicationRestartSignal.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/shop/PaymentAttempt.h"

bool StorePaymentsService::beginInit(Ref<List<Text>> ids)
{
    // The exchange marks the start at once, so a second call returns false even while the products
    // are still being loaded.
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
    // Gives, for example, "#WINDOWS_PAYMENT_FAILED__SERVICE_NOT_INITIALIZED#_MobilePaymentsService
    // not initialized!, purchase=<Null Purchase>".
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
    unfinishedTasks->push(task);
    // The earlier task stays in unfinishedTasks, because the server can still answer it.
    if (auto earlier = std::exchange(paymentTask, task))
        earlier->destroy();
}

void StorePaymentsService::paymentFlowEnded(Ref<StorePaymentTask> task)
{
    Log(record).info("paymentFlowEnded. paymentTaskId={0}", task->id());
    task->destroy();
    unfinishedTasks->remove(task);
    // If a replaced task ends, the newer one must stay current.
    if (task == paymentTask)
        paymentTask = nullptr;
    else
        Log(record).error("completed flow of paymentTask {0}, currentPaymentTask is{1}, this shouldn't happen",
            task->id(), paymentTask ? Text::of(paymentTask->id()) : "");
    continueWithPending();
}

// A restart ends the calls and timers of the tasks, and the rooms or popups that the purchases were made in are gone.
void StorePaymentsService::onRestart()
{
    // The other flag keeps its value, because the service outlives the restart.
    processPendingWhenReady = false;
    paymentTask = nullptr;
    for (auto task : std::exchange(unfinishedTasks, make<List<Ref<StorePaymentTask>>>())) {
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
