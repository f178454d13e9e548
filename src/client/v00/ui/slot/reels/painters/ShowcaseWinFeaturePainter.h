#pragma once

#include "v00/ui/slot/reels/painters/BasicPainter.h"

// Presents the winning symbols of a payout: they are enlarged one after the other, and the one on the showcased reel
// plays its animation.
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
    // Returns the symbol to paint at this location. On the reel whose symbol is being presented, the paying symbol
    // takes the place of a wild.
    Ref<SymbolId> getWinPainterSymbolIdAtLocation(int reelNumber, int lineInReel) override;
    bool isAnimating(int reelNumber, int) override { return reelNumber == showcasedReelNumber; }
    void onSymbolCreationCompleted(Ref<Container> symbolSprite, int reelNumber, int lineInReel) override;
    virtual double findSymbolGrowAmount(int reelNumber);

    int showcasedReelNumber = 0;

private:
    // Returns the symbol for which the payout is paid, or null if the feature isn't a payout.
    Ref<SymbolId> payingSymbol() const;
};
