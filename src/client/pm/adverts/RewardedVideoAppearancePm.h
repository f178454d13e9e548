#pragma once

#include "data/adverts/RewardedVideo.h"

class ApplicationLoginResponseMessage;

// Limits how often videos with a reward are shown. The server sets the limits for each placement, which is a place in
// the game that offers a video, and for all of them together. The device saves when videos were shown in the last 24
// hours. All times are by the server's clock.
class RewardedVideoAppearancePm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<RewardedVideoAppearancePm> instance;

    bool isVideosAvailableNow(Ref<RewardedVideoPlacement> placement) const;
    double getVideosNextAvailabilityTime(Ref<RewardedVideoPlacement> placement) const;

    void onShowVideo(Ref<RewardedVideoPlacement> placement);
    // Dispatched each time a video is shown.
    const Ref<Signal<>> availabilityChanged = make<Signal<>>();

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    double nextTimeOf(Ref<RewardedVideoPlacement> placement, double now) const;
    void readAppearances();
    void writeAppearances() const;

    Ref<List<Ref<RewardedVideoDefinition>>> _definitions;
    // The videos that were shown in the last 24 hours, beginning with the oldest.
    Ref<List<Ref<RewardedVideoAppearance>>> _appearances = make<List<Ref<RewardedVideoAppearance>>>();
};
