#pragma once

#include "v00/ui/slot/features/CellBadgeDecorator.h"

class LingoJackpotData;
class WeightList;

// Puts the lingo symbols that a spin has brought on the reels: the clip "com.orvanta.lingojackpot.ReelSymbolIndicator"
// of the jackpot's package, at "#" and the symbol's name, in the upper left corner of a cell.
class LingoJackpotReelSymbolDecorator : public CellBadgeDecorator {
    CLASS()
public:
    // Random ghosts are symbols that only spin past, each as often as its weight says.
    LingoJackpotReelSymbolDecorator(Ref<LingoJackpotData> jackpotData, bool hasRandomGhosts);

    static Text indicatorNameOf(double jackpotId) { return Text("lingoJackpotIndicator_") + jackpotId; }

    void decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip) override;
    PROPERTY Text id() override;

protected:
    Ref<SpinResultFeature> findFeature(Ref<SpinResult> result) override;
    void addBadge(Ref<ReelSymbol> reelSymbol, Ref<SpinResultFeature> feature, int index) override;

private:
    void addIndicator(Ref<ReelSymbol> reelSymbol, Text symbolName);

    // Null for an entry of the login without one.
    const Ref<LingoJackpotData> _jackpotData;
    // Null without ghosts.
    Ref<WeightList> _ghosts;
};
