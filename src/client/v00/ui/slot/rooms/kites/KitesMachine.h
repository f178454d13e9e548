#pragma once

#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

class SymbolBitmapRepository;
class SpinResult;
class SlotReelView;
class RoomState;
class ReelStoppingActions;
class ReelsGroup;
class SoundManagerKites;
class SymbolType;

// A slot machine whose four best symbols can also be giants of two by two (".B") or three by three (".C") cells. The
// reels with a giant stop together.

class KitesMatrixSymbolUtils : public Object {
    CLASS()
public:
    static void installSymbols(Text rootName, int reels, int lines, Ref<SymbolType> type);
    static void putMatrixSymbolDefinitions(Ref<SymbolBitmapRepository> repository, Text symbolName, int size);
};

class SlotRoomManagerKites : public VideoRoomManager {
    CLASS()
public:
    SlotRoomManagerKites() : VideoRoomManager(MachineSpec::named("Kites")) {}
    // Returns the numbers of the reels that stop together, in the order of their stops. Each reel is in one group.
    UNLISTED static std::vector<std::vector<int>> reelsInGroups(Ref<SpinResult> result);

protected:
    void initSymbols() override;
    void putOwnDefinitions(Ref<SymbolBitmapRepository> repository) override;
    void onSpinResultArrived(Ref<RoomState> roomState) override;
    void destroyRoom() override;

private:
    Ref<List<Ref<ReelsGroup>>> getReelGroups(Ref<RoomState> roomState);
    // Returns how many reels wide the giant symbol is that begins on this reel. It's 1 if there is none, and -1 if a
    // giant covers the reel but begins on another.
    static int calculateMatrixSize(int reelNumber, Ref<SpinResult> result);
};

class ReelsManagerKites : public VideoReelsManager {
    CLASS()
public:
    ReelsManagerKites() : VideoReelsManager(MachineSpec::named("Kites")) {}

protected:
    Ref<List<Ref<ReelsGroup>>> getOverriddenReelGroups(Ref<SlotReelView> srv) override;
    void beforeSpin() override;
    Ref<ReelStoppingActions> specialStop(int reelNumber) override;
    bool hasAnticipation() override;
};

class FreeSpinsHandlerKites : public VideoFreeSpinsHandler {
    CLASS()
public:
    FreeSpinsHandlerKites() : VideoFreeSpinsHandler(MachineSpec::named("Kites")) {}

    INJECT Ref<SoundManagerKites> soundManager;

protected:
    void prepareGameForFreeSpins(bool onIntroduction = true) override;
    void changeReelStripesToFreeSpins(bool onIntroduction) override;
};
