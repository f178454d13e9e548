#pragma once

#include "v00/ui/slot/rooms/shared/MachineFamily.h"

class ReelsGroup;
class SymbolType;

// Its four best symbols also come as giants of two by two (".B") and three by three (".C") cells. The reels below one
// stop together.

class KitesRoom : public MachineRoom {
    CLASS()
public:
    PROPERTY static Ref<KitesRoom> instance() { return theOnly<KitesRoom>(); }
};

class KitesMatrixSymbolUtils : public Object {
    CLASS()
public:
    static void installSymbols(Text rootName, int reels, int lines, Ref<SymbolType> type);
    static void putMatrixSymbolDefinitions(Ref<SymbolBitmapRepository> repository, Text symbolName, int size);
};

class SlotRoomManagerKites : public MachineRoomManager {
    CLASS()
public:
    SlotRoomManagerKites() : MachineRoomManager(FreeSpinsMachine::named("Kites")) {}
    // The numbers of the reels that stop together, in that order. Each reel is in one group, whatever the result.
    UNLISTED static std::vector<std::vector<int>> reelsInGroups(Ref<SpinResult> result);

protected:
    void registerOwnSymbols() override;
    void putOwnDefinitions(Ref<SymbolBitmapRepository> repository) override;
    void onSpinResultArrived(Ref<RoomState> roomState) override;
    void destroyRoom() override;

private:
    Ref<List<Ref<ReelsGroup>>> getReelGroups(Ref<RoomState> roomState);
    // Of the giant that begins on that reel; 1 without one, and -1 for a later reel of one.
    static int calculateMatrixSize(int reelNumber, Ref<SpinResult> result);
};

class ReelsManagerKites : public MachineReelsManager {
    CLASS()
public:
    ReelsManagerKites() : MachineReelsManager(FreeSpinsMachine::named("Kites")) {}

protected:
    Ref<List<Ref<ReelsGroup>>> getOverriddenReelGroups(Ref<SlotReelView> srv) override;
    void beforeSpin() override;
    Ref<ReelStoppingActions> specialStop(int reelNumber) override;
    bool hasAnticipation() override;
};

class SoundManagerKites : public MachineSoundManager {
    CLASS()
public:
    SoundManagerKites() : MachineSoundManager(FreeSpinsMachine::named("Kites")) {}

    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;
    void stopSpinSound();

protected:
    void onRoomFullyInitialized() override;
    void onRoomBecameVisible() override;
    void onSpinStarted() override;
    void onReelStopping(int reelNumber) override;
    void onAllSlotReelsStopped() override;
    void onWinDisplayStarting() override;
    void onWinSoundPlaybackStarting(Ref<SoundDefinition> sound) override;
    void onSpinResultCheckEnded() override;
    void onBackFromFeature() override;
    void makeWay() override { stopBackgroundSounds(); }
    void silenceReels() override { stopSpinSound(); }

private:
    PROPERTY Ref<SoundDefinition> backgroundSound() { return sound("GameBackground"); }
    void playBackgroundSound();
    void stopBackgroundSounds();
    void fadeBackgroundIn();
    // For scripts.
    void winSoundCompleted();

    Ref<CyclicSoundWithLinkages> spinSound;
    std::vector<unsigned> _restartTimeouts;
};

class FreeSpinsHandlerKites : public MachineFreeSpinsHandler {
    CLASS()
public:
    FreeSpinsHandlerKites() : MachineFreeSpinsHandler(FreeSpinsMachine::named("Kites")) {}

    INJECT Ref<SoundManagerKites> soundManager;

protected:
    void prepareGameForFreeSpins(bool onIntroduction = true) override;
    void changeReelStripesToFreeSpins(bool onIntroduction) override;
};
