#pragma once

#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"

// Controls three mechanical reels.
class MechanicReelsManager : public MachineReelsManager {
    CLASS()
public:
    static constexpr int CENTRE_LINE = 1, LAST_REEL = 2;

    UNLISTED explicit MechanicReelsManager(const MachineSpec& spec) : MachineReelsManager(spec) {}

protected:
    Ref<ISlotReelView> createDefaultSlotReelView() override;
    PROPERTY bool hasSwappableReels() override;
};

// Controls three mechanical reels whose stop sounds rise from reel to reel, as long as each shows the machine's special
// symbol. While a reel spins longer to raise the suspense (anticipation), the cabinet's lights play, and there is no
// frame on the reel.
class MechanicSpecialStopsReelsManager : public MechanicReelsManager {
    CLASS()
public:
    UNLISTED explicit MechanicSpecialStopsReelsManager(const MachineSpec& spec) : MechanicReelsManager(spec) {}

protected:
    bool isAnticipationFrameDisplayed(int reelNumber) override;
    void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions) override;
    void clearAnticipationEffects() override;
    // Shows the machine's own effects while a reel spins longer to raise the suspense (anticipation), in addition to
    // the sound and the lights.
    virtual void showOwnAnticipation() {}
};
