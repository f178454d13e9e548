#pragma once

#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"

// Three mechanical reels.
class MechanicReelsManager : public MachineReelsManager {
    CLASS()
public:
    static constexpr int CENTRE_LINE = 1, LAST_REEL = 2;

    UNLISTED explicit MechanicReelsManager(const MachineSpec& spec) : MachineReelsManager(spec) {}

protected:
    Ref<ISlotReelView> createDefaultSlotReelView() override;
    PROPERTY bool hasSwappableReels() override;
};

// Three reels whose stop sounds can rise. During anticipation, the cabinet's lights play instead of a frame on the
// reel.
class MechanicSpecialStopsReelsManager : public MechanicReelsManager {
    CLASS()
public:
    UNLISTED explicit MechanicSpecialStopsReelsManager(const MachineSpec& spec) : MechanicReelsManager(spec) {}

protected:
    bool isAnticipationFrameDisplayed(int reelNumber) override;
    void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions) override;
    void clearAnticipationEffects() override;
    // Shows what the machine adds to the sound and the lights.
    virtual void showOwnAnticipation() {}
};
