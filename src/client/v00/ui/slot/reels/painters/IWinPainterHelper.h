/*
 * Declares the factory through which painters for wins are obtained, so that code asking for one
 * doesn't depend on a concrete painter class. Forward declarations suffice here because the
 * signatures pass references only; code that uses a returned painter must include that painter's
 * own header.
 */
#pragma once

#include "runtime/Runtime.h"

class ISlotReelsManager;
class ShowcaseWinFeaturePainter;
class SlotRoomSignals;
class SpinResult;
class SpinResultFeature;
class ToggleWinFeaturePainter;
class WinAmountTicker;

// Creates the painters that display a machine's wins. A machine can provide its own.
class IWinPainterHelper : public Interface {
    INTERFACE()
    virtual Ref<WinAmountTicker> createWinAmountTicker() = 0;
    virtual Ref<ShowcaseWinFeaturePainter> createShowcaseWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager,
        Ref<SpinResult> spinResult, Ref<SpinResultFeature> resultSpinFeature, Ref<SlotRoomSignals> slotRoomSignals) = 0;
    virtual Ref<ToggleWinFeaturePainter> createToggleWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager,
        Ref<SpinResult> spinResult, bool scaleSymbols, bool animateSymbols, int displayMs,
        Ref<SpinResultFeature> resultSpinFeature, Ref<SlotRoomSignals> slotRoomSignals) = 0;
};
