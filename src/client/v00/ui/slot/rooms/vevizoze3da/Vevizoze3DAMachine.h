#pragma once

// The mine: each wild on the centre line brings its sticks of dynamite, and a full rack blasts the way to a respin.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// The rack beside the reels: the clip "dynamiteRack" with "stick0", "stick1" ...
class DynamiteView : public Object {
    CLASS()
public:
    // It is its own linkage.
    static constexpr const char* dynamiteCompleteSoundRole = "com.orvanta.vevizoze3da.sounds.DynamiteComplete";

    DynamiteView();
    PROPERTY int collected() const { return _collected; }
    PROPERTY int capacity() const { return _sticks->size(); }
    // At once.
    void showCollected(int count);
    // A full rack takes no more.
    void addStick();
    // The fuse burns down, the blast comes, and the rack is empty.
    Ref<ITask> createBlastTask();

private:
    Ref<RaraClip> _rack;
    Ref<List<Ref<RaraClip>>> _sticks;
    int _collected = 0;
};

// Shows the result's feature "Dynamite": the cells that bring sticks, how many the rack held "before" and holds
// "after" them, and whether it is "complete".
class DynamiteFeatureTask : public TaskSequence {
    CLASS()
public:
    explicit DynamiteFeatureTask(Ref<DynamiteView> view);
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return hasTasks(); }
};

class Vevizoze3DARoom : public MechanicRoom {
    CLASS()
public:
    void init() override;
    void destroy() override;

    Ref<DynamiteView> dynamiteView;
};

class SlotRoomManagerVevizoze3DA : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerVevizoze3DA() : MechanicRoomManager(MachineSpec::named("Vevizoze3DA")) {}

protected:
    // The package with the great blast, if the server names one.
    void addOwnLazyAssets(Ref<RemoteAssets> assets) override;
};

class ReelsManagerVevizoze3DA : public MechanicReelsManager {
    CLASS()
public:
    ReelsManagerVevizoze3DA() : MechanicReelsManager(MachineSpec::named("Vevizoze3DA")) {}

protected:
    // Empty, for scripts to fill.
    Ref<ITask> createBeforeStartSlotSpinTask() override;
};

class RegularSpinHandlerVevizoze3DA : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerVevizoze3DA() : MechanicSpinHandler(MachineSpec::named("Vevizoze3DA")) {}

protected:
    Ref<ITask> createFeatureTask() override;
};
