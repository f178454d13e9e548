#pragma once

#include "runtime/Runtime.h"

class ISlotReelsManager;
class RaraClip;
class RoomState;
class SlotMachinePm;
class SymbolId;
class SymbolLocation;
class WinScale;

// What many machines need.
class SlotRoomManagerUtils : public Object {
    CLASS()
public:
    // ---- Sounds ----
    static void forceStopGameBackgroundSounds();
    // The music of free spins or of a bonus game that began before it was loaded.
    static void playBackgroundSoundsIfNeededOnLazyLoading();
    // From now on the role is played for each reel that stops with the symbol in view, or in that cell.
    static void installSymbolInReelStopSoundPlayback(
        Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm, Ref<SymbolId> symbolId, Text soundRole);
    static void installSymbolInLocationStopSoundPlayback(Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm,
        Ref<SymbolId> symbolId, Text soundRole, Ref<SymbolLocation> location);

    // ---- The balance, in seconds ----
    // -1 counts up as long as the win deserves.
    static void playUserBalanceViewTickup(double durationSeconds = -1);
    static double computeUserBalanceViewTickupDuration(Ref<RoomState> roomState);
    static double computeUserBalanceViewTickupDurationByWinScale(Ref<WinScale> winScale);

    // Into the debug log.
    static void printSpinResult(Ref<RoomState> roomState);
    // Null when the main stage has none.
    static Ref<RaraClip> fishAndHideBigWinAnimationLayer();
};
