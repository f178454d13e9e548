#pragma once

#include "v00/ui/slot/features/CellBadgeDecorator.h"

class LingoJackpotData;
class WeightList;

// Shows the lingo symbols that a spin has brought on the reels. The player collects them to win a lingo jackpot. It
// uses the clip "com.orvanta.lingojackpot.ReelSymbolIndicator" of the jackpot's package, which has a label "#" and the
// name for each symbol. The clip is in the upper left corner of a cell.
class LingoJackpotReelSymbolDecorator : public CellBadgeDecorator {
    CLASS()
public:
    // If `hasRandomGhosts` is true, the spinning reels also show lingo symbols that can't be won, the random ghosts.
    // Each appears as often as its weight says.
    LingoJackpotReelSymbolDecorator(Ref<LingoJackpotData> jackpotData, bool hasRandomGhosts);

    static Text indicatorNameOf(double jackpotId) { return Text("lingoJackpotIndicator_") + jackpotId; }

    void decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip) override;
    PROPERTY Text id() override;

protected:
    Ref<SpinResultFeature> findFeature(Ref<SpinResult> result) override;
    void addBadge(Ref<ReelSymbol> reelSymbol, Ref<SpinResultFeature> feature, int index) override;

private:
    void addIndicator(Ref<ReelSymbol> reelSymbol, Text symbolName);

    // The jackpot whose symbols are shown. Null if the login response has an entry without data.
    const Ref<LingoJackpotData> _jackpotData;
    // The symbols that appear on spinning reels without being won (random ghosts), with their weights. Null if there
    // are none.
    Ref<WeightList> _ghosts;
};
