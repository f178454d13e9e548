#pragma once

#include "runtime/Runtime.h"

// What a machine has art for. Its room manager says which clip that is; SlotRoomManager::createClip() makes one.
class AssetRole : public Object {
    CLASS()
public:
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
