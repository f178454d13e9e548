/*
 * Offers static entry points for resuming uncredited rewards, announcing failed purchases and
 * preparing receipts.
 */
#include "services/shop/PaymentsService.h"

#include "GameSignals.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/OrvixLoom.h"
#include "pm/shop/PaymentAttempt.h"
#include "services/adverts/ClaimAdRewardTask.h"

void PaymentsService::resume()
{
    // Without a store, rewards for watched videos are still resumed.
    if (instance)
        instance->processPendingPurchasesWhenReady();
    ClaimAdRewardTask::resumeInterrupted();
}

void PaymentsService::fail(Ref<PaymentAttempt> attempt, Text code)
{
    // Listeners of the game are told even if there is no attempt.
    GameSignals::instance->paymentError->dispatchInTurns();
    if (attempt)
        attempt->paymentError->dispatchInTurns(code);
}

Text PaymentsService::receiptPrefix() { return HostVarsManager::getString("receiptPrefix", "orvix__"); }
// The prefix is added first, so it is woven together with the receipt.
Text PaymentsService::scramble(Text receipt) { return OrvixLoom::weave(receiptPrefix() + receipt); }
