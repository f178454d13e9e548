/*
 * Helpers for reel tests that turn what a view displays into text, so that a failed comparison
 * tells what was on the screen. shownOn() names the symbols, and flawOf() looks at positions and
 * contents and returns the first flaw that it meets. Both only read the view, so they can be
 * called in the middle of a spin.
 */
#pragma once

#include "data/slot/SymbolId.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ReelView.h"
#include "v00/ui/slot/reels/reelView/SlotReelView.h"

// Returns the names of the visible symbols, reel by reel: "H1 L1 L2 | L3 L1 X".
inline std::string shownOn(const Ref<ISlotReelView>& reels)
{
    std::string names;
    int reel = 0;
    // For the first symbol the exchange does not run. The reel starts as 0, so the symbols must
    // come reel by reel, beginning with reel 0.
    for (auto symbol : reels->getReelSymbols())
        names += (names.empty()                                                          ? ""
                         : std::exchange(reel, symbol->reelNumber) == symbol->reelNumber ? " "
                                                                                         : " | ")
            + symbol->symbolId->symbolName.str();
    return names;
}

// Returns what is wrong with the picture of the reels, or "" if whole symbols fill each reel.
inline std::string flawOf(const Ref<SlotReelView>& reels, const Ref<SlotReelViewLayoutDefinition>& layout)
{
    double pitch = layout->getSymbolPaddedHeight(), bottom = layout->getSymbolLocation(0, layout->lineCount).y;
    for (int number = 0; number < layout->reelCount; ++number) {
        auto& symbols = as<ReelView>(reels->getReel(number))->getVisibleSymbols()->items();
        auto flaw = [&](const char* what) { return what + (" on reel " + std::to_string(number)); };
        // The first symbol may lie lower than the edge by the top padding, where it rests after a
        // spin.
        if (symbols.front()->y() > layout->symbolTopPadding + 0.01)
            return flaw("a hole at the top");
        if (symbols.back()->y() + pitch < bottom - layout->symbolTopPadding - 0.01)
            return flaw("a hole at the bottom");
        for (size_t i = 1; i < symbols.size(); ++i) {
            auto &upper = symbols[i - 1], &lower = symbols[i];
            if (std::abs(lower->y() - upper->y() - pitch) > 0.01)
                return flaw("a gap");
            // Seams at or above the upper edge, or with less than half a cell left below them, are
            // not checked, so spare symbols may be blank there.
            if (lower->y() <= 0 || lower->y() >= bottom - pitch / 2)
                continue;
            if (!upper->content() || !upper->visible() || !lower->content() || !lower->visible())
                return flaw("a symbol that shows nothing");
            // Two symbols may meet where one ends and another begins. Otherwise the lower one must
            // be the next cell of the same tall symbol: T0 above T1 is right, T0 above L1 is a
            // cut.
            bool areParted = upper->symbolId->isLastLineCell() && lower->symbolId->isFirstLineCell();
            if (!areParted && upper->symbolId->getCellBelow() != lower->symbolId)
                return flaw("a tall symbol that is cut");
        }
    }
    return "";
}
