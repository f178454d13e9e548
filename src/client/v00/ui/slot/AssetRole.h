/*
 * Names the roles as plain strings, so that they can be passed wherever the room manager expects a
 * role as Text. Each value is spelled like its constant. A machine need not have a clip for a
 * role, which ISlotRoomManager::hasClipDefinition() tells.
 */
#pragma once

#include "runtime/Runtime.h"

// The purposes for which a machine brings its own clips. The room manager maps each role to a clip's name, and
// SlotRoomManager::createClip() creates the clip.
class AssetRole : public Object {
    CLASS()
public:
    // The value is the key by which a clip is looked up, so it has to change together with the
    // mappings that use it. Compare roles as Text: == on two of these pointers compares addresses,
    // not letters.
    static constexpr const char* SlotSkinPreloaderMC = "SlotSkinPreloaderMC";
    static constexpr const char* RoomPreLoaderMC = "RoomPreLoaderMC";
    static constexpr const char* NoSkinFoundMessageMC = "NoSkinFoundMessageMC";
    static constexpr const char* WinningSymbolBackground = "WinningSymbolBackground";
    static constexpr const char* WinningSymbolFrame = "WinningSymbolFrame";
    static constexpr const char* WinningSymbolFrontFrame = "WinningSymbolFrontFrame";
    static constexpr const char* NoWinFrame = "NoWinFrame";
    static constexpr const char* BonusAnticipationReelFrame = "BonusAnticipationReelFrame";
    static constexpr const char* WinningSymbolFrameStackedLength = "WinningSymbolFrameStackedLength";
    static constexpr const char* WinAmountTicker = "WinAmountTicker";
    static constexpr const char* ExpandingWild = "ExpandingWild";
    static constexpr const char* PayTablePopup = "PayTablePopup";
    static constexpr const char* LuckyBoxGame = "LuckyBoxGame";
    static constexpr const char* LuckyBoxStartGamePopup = "LuckyBoxStartGamePopup";
    static constexpr const char* LuckyBoxEndGamePopup = "LuckyBoxEndGamePopup";
    static constexpr const char* FreeSpinsStartPopup = "FreeSpinsStartPopup";
    static constexpr const char* FreeSpinsEndPopup = "FreeSpinsEndPopup";
    static constexpr const char* CollapsingReelSymbol = "CollapsingReelSymbol";
};
