#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class ProductOffer;
class PurchaseSession;

// Exists while the player watches a video to earn an offer, whichever network shows it. It pauses the game's sounds,
// and claims the reward at most once.
class RewardedVideoShowing : public Object {
    CLASS()
public:
    // How long a simulated video lasts.
    static constexpr int kEmulatedVideoMs = 500;

    // Creates the object for a single video. The offer and the session can be null.
    RewardedVideoShowing(Ref<ProductOffer> productOffer, Ref<PurchaseSession> purchaseSession);

    // Returns whether the video is only simulated. This is the case on computers, and for testers who ask for it.
    bool isEmulated() const;
    static void pauseSounds();
    static void resumeSounds();
    // Claims the offer if the player has earned it. Returns false if there was nothing to claim.
    bool claimIfRewarded();

    // The id of the offer that the player earns; -1 if there is none.
    const double productOfferId;
    bool rewardOnClose = false;

private:
    const Ref<PurchaseSession> _purchaseSession;
    const int _startTime;
    bool _isClaimed = false;
};

class VideoAdNotAvailablePopup : public CustomizedPopup {
    CLASS()
public:
    VideoAdNotAvailablePopup();
};
