#pragma once

#include "v00/ui/slot/reels/reelView/SlotReelView.h"

class SmartButton;

// The reels of a classic machine, which has blanks between its symbols. Symbols that are inserted when the reels start
// and stop follow this rule, so that two symbols are never adjacent.
class SlotReelView_MechanicalSlot : public SlotReelView {
    CLASS()
protected:
    Ref<ISpinStartViewAndStripBridgeHelper> createSpinStartViewAndStripBridgeHelper(Ref<ReelsGroup> reelGroup) override;
    Ref<IViewAndResultBridgeHelper> createViewAndResultBridgeHelper() override;
};

// Adds the buttons "stopReelButton0", "stopReelButton1" ... for single reels. While the reels are stopping, a button
// stops its reel and all reels before it without further delay.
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
    // The buttons by the number of their reel.
    Ref<Map<int, Ref<SmartButton>>> _buttons = make<Map<int, Ref<SmartButton>>>();
};
