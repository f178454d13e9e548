#pragma once

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"

// A slot machine on which, in some spins, a herd tramples a block of cells (the matrix zone), which becomes one large
// wild.

class BuffaloRoom : public MachineRoom {
    CLASS()
public:
    PROPERTY static Ref<BuffaloRoom> instance() { return as<BuffaloRoom>(MachineRoom::instance); }
    void init() override;

    // The layer above the reels that contains the clip of the matrix zone (the cells that become one large wild) until
    // the reels have stopped.
    Ref<Container> matrixZoneLayer;
};

// The block of cells that becomes one large wild, from the result's feature "MatrixZone".
class BuffaloMatrixZoneData : public Object {
    CLASS()
public:
    // Returns the block of cells that becomes a large wild in the current spin, or null if there is none.
    static Ref<BuffaloMatrixZoneData> getData();
    static bool hasSymbolOutOfZone(Ref<List<Ref<SymbolLocation>>> cells);
    bool contains(Ref<SymbolLocation> cell) const;

    // The zone's upper left cell.
    Ref<SymbolLocation> reelSymbolLocation;
    int reelCount = 0, lineCount = 0;
};

class BuffaloMatrixZoneTask : public TaskSequence {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

class ReelsManagerBuffalo : public VideoReelsManager {
    CLASS()
public:
    ReelsManagerBuffalo() : VideoReelsManager(MachineSpec::named("Buffalo")) {}

protected:
    void beforeSpin() override;
    bool isSpecialReel(int reelNumber) override;
    Ref<ITask> createPreStopTask() override;
    void performOnAllReelsStopped(bool stoppedOnQuickStop) override;
};
