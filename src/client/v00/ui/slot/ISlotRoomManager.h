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

// A slot room, as its parts and the rest of the game see it. After it is left, all that it held is null.
class ISlotRoomManager : public virtual IRoomManager {
    INTERFACE()
    // ---- Its parts ----
    PROPERTY virtual Ref<SlotRoom> slotRoom() = 0;
    PROPERTY virtual Ref<SlotRoomLoginResponse> roomLoginResponse() = 0;
    PROPERTY virtual Ref<SlotRoomSignals> signals() = 0;
    PROPERTY virtual Ref<IGameRoomLayoutManager> layoutManager() = 0;
    PROPERTY virtual Ref<ISlotMainStage> slotMainStage() = 0;
    PROPERTY virtual Ref<ISlotReelsManager> slotReelsManager() = 0;
    virtual Ref<IWinPainterHelper> getWinPainterHelper() = 0;
    PROPERTY virtual Ref<GenericWinConfiguration> genericWinConfiguration() = 0;
    // Empty and hidden at first; null when the machine has none.
    PROPERTY virtual Ref<RaraClip> bigWinAnimationLayer() = 0;
    // The one that was opened last.
    PROPERTY virtual Ref<PayTableView> payTableView() = 0;

    // ---- What the machine is like ----
    virtual bool hasPaytable() = 0;
    virtual bool hasGenericWin() = 0;
    virtual bool isSupportingQuickStop() = 0;
    // In place of the number of lines; null for most.
    PROPERTY virtual Text controlPanelLinesAlternateText() = 0;
    PROPERTY virtual Ref<WebSlotControlPanelType> webSlotControlPanelType() = 0;
    // Its art, by AssetRole.
    virtual bool hasClipDefinition(Text role) = 0;
    virtual Text getClipDefinition(Text role) = 0;
    virtual Ref<RaraClip> createRaraClipByRole(Text role) = 0;
    // Its strips, by name: "MainGame", "FreeSpins" ...
    virtual Ref<ReelStripeCollection> getReelStripes(Text name) = 0;
    virtual void setReelStripes(Text name, Ref<ReelStripeCollection> strips) = 0;

    // ---- The game ----
    PROPERTY virtual Ref<SlotGameState> gameState() = 0;
    PROPERTY virtual Ref<RoomState> currentRoomState() = 0;
    // A calm moment of the main game, with no spin left to come.
    virtual bool isMainGameStateIdle() = 0;
    // For the result that has just arrived.
    virtual Ref<QuickStopStatus> getQuickStopStatus() = 0;
    // The names of the symbols, reel by reel, from the top; null before there are reels.
    virtual Ref<List<Ref<List<Text>>>> getVisibleReels() = 0;
    // Results that testers can ask the server for.
    virtual Ref<List<Ref<DemoHook>>> getSlotMachineDemoHooks() = 0;
    virtual void stopWinAnimations() = 0;
    virtual void replayLastSpin() = 0;
    UNLISTED virtual void stopAutoSpin() = 0;
    virtual void onBackFromBonusGame() = 0;
    virtual void onBackFromFreeSpins() = 0;
    // From the moment in which the slot room's own tear-down begins.
    PROPERTY virtual bool duringDestroy() = 0;
};
