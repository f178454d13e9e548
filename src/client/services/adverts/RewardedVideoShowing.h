#pragma once

#include "common/tasks/AbstractTask.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

class ClaimAdRewardResponse;
class OrvixRPCError;
class ProductOffer;
class PurchaseSession;

// One video that the player watches for an offer, whichever network shows it: it hushes the game, and claims the
// reward at most once.
class RewardedVideoShowing : public Object {
    CLASS()
public:
    // How long a video lasts that is only pretended, in milliseconds.
    static constexpr int kEmulatedTime = 500;

    // Both may be null.
    RewardedVideoShowing(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession);

    // Computers have no videos, and testers may do without.
    bool isEmulated() const;
    static void pauseSounds();
    static void resumeSounds();
    // Answers whether there was something to claim.
    bool claimIfRewarded();

    // -1 without an offer.
    const double productOfferId;
    bool rewardOnClose = false;

private:
    const Ref<PurchaseSession> _purchaseSession;
    const int _startTime;
    bool _isClaimed = false;
};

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

class VideoAdNotAvailablePopup : public CustomizedPopup {
    CLASS()
public:
    VideoAdNotAvailablePopup();
};
