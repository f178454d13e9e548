#pragma once

#include "common/tasks/AbstractTask.h"

class ClaimAdRewardResponse;
class OrvixRPC;
class OrvixRPCError;
class PurchaseSession;

// Claims the offer that the player has earned by watching a video. The advert network also tells the server about the
// video, but perhaps a little later. So if the server refuses the claim, the task tries again. The task completes even
// if the claim fails.
class ClaimAdRewardTask : public AbstractTask {
    CLASS()
public:
    ClaimAdRewardTask(double productOfferId, Ref<PurchaseSession> purchaseSession, int startTime);
    // Continues with the claims that the last restart has interrupted.
    static void resumeInterrupted();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void claim();
    void onResponse(Ref<ClaimAdRewardResponse> response);
    bool onError(Ref<OrvixRPCError> error);
    void onCanceled();
    void fail(Text reason);
    void end();

    // Claims that have not ended yet.
    static inline Ref<List<Ref<ClaimAdRewardTask>>> _running;

    const double _productOfferId;
    Ref<PurchaseSession> _purchaseSession;
    const int _startTime;
    // The latest request.
    Ref<OrvixRPC> _call;
    int _tries = 0;
};
