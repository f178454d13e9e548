#pragma once

#include "data/adverts/RewardedVideo.h"

class ApplicationLoginResponseMessage;

// Keeps videos that pay a reward within the limits that the server sets for each place, and for all of them together.
// The device remembers the showings of the last day. Times are the server's.
class RewardedVideoAppearancePm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<RewardedVideoAppearancePm> instance;

    bool isVideosAvailableNow(Ref<RewardedVideoPlacement> placement) const;
    double getVideosNextAvailabilityTime(Ref<RewardedVideoPlacement> placement) const;

    void onShowVideo(Ref<RewardedVideoPlacement> placement);
    // After each showing.
    const Ref<Signal<>> availabilityChanged = make<Signal<>>();

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    double nextTimeOf(Ref<RewardedVideoPlacement> placement, double now) const;
    void readAppearances();
    void writeAppearances() const;

    Ref<List<Ref<RewardedVideoDefinition>>> _definitions;
    // Oldest first.
    Ref<List<Ref<RewardedVideoAppearance>>> _appearances = make<List<Ref<RewardedVideoAppearance>>>();
};
