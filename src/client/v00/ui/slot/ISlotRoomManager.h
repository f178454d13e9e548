#pragma once

#include "ui/rooms/IRoomManager.h"

class DemoHook;
class GenericWinConfiguration;
class IGameRoomLayoutManager;
class ISlotMainStage;
class ISlotReelsManager;
class IWinPainterHelper;
class PayTableView;
class QuickStopStatus;
class ReelStripeCollection;
class RoomState;
class SlotGameState;
class SlotRoom;
class SlotRoomLoginResponse;
class SlotRoomSignals;
class WebSlotControlPanelType;

// The slot room, as its parts and the rest of the game see it. After the player has left the room, its properties are
// null.
class ISlotRoomManager : public virtual IRoomManager {
    INTERFACE()
    // ---- The parts of the room ----
    PROPERTY virtual Ref<SlotRoom> slotRoom() = 0;
    PROPERTY virtual Ref<SlotRoomLoginResponse> roomLoginResponse() = 0;
    PROPERTY virtual Ref<SlotRoomSignals> signals() = 0;
    PROPERTY virtual Ref<IGameRoomLayoutManager> layoutManager() = 0;
    PROPERTY virtual Ref<ISlotMainStage> slotMainStage() = 0;
    PROPERTY virtual Ref<ISlotReelsManager> slotReelsManager() = 0;
    virtual Ref<IWinPainterHelper> getWinPainterHelper() = 0;
    PROPERTY virtual Ref<GenericWinConfiguration> genericWinConfiguration() = 0;
    // The layer for the animation of big wins, empty and hidden at first. Null if the machine has none.
    PROPERTY virtual Ref<RaraClip> bigWinAnimationLayer() = 0;
    // The pay table that was opened last.
    PROPERTY virtual Ref<PayTableView> payTableView() = 0;

    // ---- Properties of the machine ----
    virtual bool hasPaytable() = 0;
    virtual bool hasGenericWin() = 0;
    virtual bool isSupportingQuickStop() = 0;
    // The text that the control panel shows instead of the number of lines, or null to show the number.
    PROPERTY virtual Text controlPanelLinesAlternateText() = 0;
    PROPERTY virtual Ref<WebSlotControlPanelType> webSlotControlPanelType() = 0;
    // Returns whether the machine has a clip for this purpose. `role` is one of AssetRole.
    virtual bool hasClipDefinition(Text role) = 0;
    virtual Text getClipDefinition(Text role) = 0;
    virtual Ref<RaraClip> createRaraClipByRole(Text role) = 0;
    // Returns the machine's reel strips with this name, such as "MainGame" or "FreeSpins".
    virtual Ref<ReelStripeCollection> getReelStripes(Text name) = 0;
    virtual void setReelStripes(Text name, Ref<ReelStripeCollection> strips) = 0;

    // ---- The game ----
    PROPERTY virtual Ref<SlotGameState> gameState() = 0;
    PROPERTY virtual Ref<RoomState> currentRoomState() = 0;
    // Returns true if the main game is shown, nothing spins, and no respin, free spin or bonus game is left to play.
    virtual bool isMainGameStateIdle() = 0;
    // Whether the player may stop the reels early, now that the server's result has arrived.
    virtual Ref<QuickStopStatus> getQuickStopStatus() = 0;
    // The names of the visible symbols, reel by reel, from top to bottom. Null before there are reels.
    virtual Ref<List<Ref<List<Text>>>> getVisibleReels() = 0;
    // Spin results that testers can request from the server.
    virtual Ref<List<Ref<DemoHook>>> getSlotMachineDemoHooks() = 0;
    virtual void stopWinAnimations() = 0;
    virtual void replayLastSpin() = 0;
    virtual void onBackFromBonusGame() = 0;
    virtual void onBackFromFreeSpins() = 0;
    // True from the moment in which the slot room begins to destroy its parts.
    PROPERTY virtual bool duringDestroy() = 0;
};
