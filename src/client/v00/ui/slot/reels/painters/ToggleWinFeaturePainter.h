#pragma once

#include "v00/ui/slot/reels/painters/BasicPainter.h"

// Displays a payout with its amount, for `displayMs` or until its symbols have played their animation.
class ToggleWinFeaturePainter : public BasicPainter {
    CLASS()
public:
    ToggleWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult, bool scaleSymbols,
        bool animateSymbols, int displayMs, Ref<SpinResultFeature> spinResultFeature,
        Ref<SlotRoomSignals> slotRoomSignals = nullptr);

    bool scaleSymbols, animateSymbols;
    double SCALE_GROW = 0.1;

protected:
    Ref<List<int>> createZOrder() override;
    bool isAnimating(int, int) override { return animateSymbols; }
    void onSymbolCreationCompleted(Ref<Container> symbolSprite, int reelNumber, int lineInReel) override;
};
