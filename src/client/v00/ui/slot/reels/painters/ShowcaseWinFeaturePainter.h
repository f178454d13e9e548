#pragma once

#include "v00/ui/slot/reels/painters/BasicPainter.h"

// Shows off the symbol of a payout: its cells spring up one after another, and the one on the middle reel plays.
class ShowcaseWinFeaturePainter : public BasicPainter {
    CLASS()
public:
    static constexpr double SCALE1 = 0.2, SCALE2 = 0.6;

    ShowcaseWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
        Ref<SpinResultFeature> spinResultFeature, Ref<SlotRoomSignals> slotRoomSignals = nullptr);

    Text description() override { return "ShowcaseWinFeaturePainter"; }

protected:
    void onInit() override;
    void executePainterCompleteHelper() override;
    void painterAnimationCompleted() override;

    Ref<List<int>> createZOrder() override;
    // There a wild is shown as the symbol that it stands for.
    Ref<SymbolId> getWinPainterSymbolIdAtLocation(int reelNumber, int lineInReel) override;
    bool isAnimating(int reelNumber, int) override { return reelNumber == showcasedReelNumber; }
    void onSymbolCreationCompleted(Ref<Container> symbolSprite, int reelNumber, int lineInReel) override;
    virtual double findSymbolGrowAmount(int reelNumber);

    int showcasedReelNumber = 0;

private:
    // Null for a feature that is no payout.
    Ref<SymbolId> payingSymbol() const;
};
