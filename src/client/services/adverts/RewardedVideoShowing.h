#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class ProductOffer;
class PurchaseSession;

// One video that the player watches for an offer, whichever network shows it: it hushes the game, and claims the
// reward at most once.
class RewardedVideoShowing : public Object {
    CLASS()
public:
    // How long a pretended video lasts.
    static constexpr int kEmulatedVideoMs = 500;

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

class VideoAdNotAvailablePopup : public CustomizedPopup {
    CLASS()
public:
    VideoAdNotAvailablePopup();
};
