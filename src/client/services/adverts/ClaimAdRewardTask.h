#pragma once

#include "common/tasks/AbstractTask.h"

class ClaimAdRewardResponse;
class OrvixRPCError;
class PurchaseSession;

// Claims the offer that the player has earned by watching a video. The advert network also tells the server about the
// video, but perhaps a little later. So if the server refuses the claim, the task tries again. The task completes even
// if the claim fails.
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
