#pragma once

#include "common/tasks/AbstractTask.h"

class ClaimAdRewardResponse;
class OrvixRPCError;
class PurchaseSession;

// Gets the offer that a video has earned. The server hears of the video from the network too, and may do so a little
// later, so a refusal is tried again. It completes whatever the server answers.
class ClaimAdRewardTask : public AbstractTask {
    CLASS()
public:
    ClaimAdRewardTask(double productOfferId, Ref<PurchaseSession> purchaseSession, int startTime);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void claim();
    void onResponse(Ref<ClaimAdRewardResponse> response);
    bool onError(Ref<OrvixRPCError> error);
    void onCanceled();
    void fail(Text reason);

    const double _productOfferId;
    const Ref<PurchaseSession> _purchaseSession;
    const int _startTime;
    int _tries = 0;
};
