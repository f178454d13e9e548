#pragma once

#include "runtime/Runtime.h"

class ISlotReelsManager;
class RaraClip;
class RoomState;
class SlotMachinePm;
class SymbolId;
class SymbolLocation;
class WinScale;

// Functions that many slot machines share: for sounds, for the displayed balance, and for big wins.
class SlotRoomManagerUtils : public Object {
    CLASS()
public:
    // ---- Sounds ----
    static void forceStopGameBackgroundSounds();
    // Plays the music of free spins or of a bonus game if the game began before the music was loaded.
    static void playBackgroundSoundsIfNeededOnLazyLoading();
    // From now on, play a sound whenever a reel stops with this symbol: the first function for any location, the second
    // only for the given one.
    static void installSymbolInReelStopSoundPlayback(
        Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm, Ref<SymbolId> symbolId, Text soundRole);
    static void installSymbolInLocationStopSoundPlayback(Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm,
        Ref<SymbolId> symbolId, Text soundRole, Ref<SymbolLocation> location);

    // ---- The displayed balance. Durations are in seconds ----
    // Counts up the displayed balance. -1 selects the duration that suits the win.
    static void playUserBalanceViewTickup(double durationSeconds = -1);
    static double computeUserBalanceViewTickupDuration(Ref<RoomState> roomState);
    static double computeUserBalanceViewTickupDurationByWinScale(Ref<WinScale> winScale);

    // Writes the result of the last spin to the debug log.
    static void printSpinResult(Ref<RoomState> roomState);
    // Finds the main stage's layer for the animation of big wins, and hides it. Returns null if there is none.
    static Ref<RaraClip> fishAndHideBigWinAnimationLayer();
};
