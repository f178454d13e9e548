#pragma once

#include "v00/ui/slot/reels/reelView/SlotReelView.h"

class SmartButton;

// The reels of a classic machine, on which blanks stand between the symbols. What it puts in when the reels start
// and stop keeps to that, so that two symbols never touch.
class SlotReelView_MechanicalSlot : public SlotReelView {
    CLASS()
protected:
    Ref<ISpinStartViewAndStripBridgeHelper> createSpinStartViewAndStripBridgeHelper(Ref<ReelsGroup> reelGroup) override;
    Ref<IViewAndResultBridgeHelper> createViewAndResultBridgeHelper() override;
};

// The same with buttons "stopReelButton0", "stopReelButton1" ... in its frame. Once the reels are on their way to a
// stop, a button spares its reel, and those before it, their waits.
class SlotReelView_MechanicalSlot_StopReelButtons : public SlotReelView_MechanicalSlot {
    CLASS()
public:
    void handleMask() override;
    void stopReels(Ref<StopReelsContext> context) override;
    void stopUpToReel(int reelNumber);
    void destroy() override;

protected:
    void onReelStopping(Ref<IReelView> reelView) override;

private:
    // By the number of their reel.
    Ref<Map<int, Ref<SmartButton>>> _buttons = make<Map<int, Ref<SmartButton>>>();
};
