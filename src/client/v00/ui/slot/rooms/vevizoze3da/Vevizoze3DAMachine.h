#pragma once

// A slot machine on which each wild on the centre line adds sticks of dynamite to a rack. A full rack explodes, and
// gives a respin.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// Controls the rack of dynamite beside the reels: the clip "dynamiteRack" with "stick0", "stick1" ...
class DynamiteView : public Object {
    CLASS()
public:
    // The role of the sound that is played when the rack is full. It is also the name of the recording.
    static constexpr const char* dynamiteCompleteSoundRole = "com.orvanta.vevizoze3da.sounds.DynamiteComplete";

    DynamiteView();
    PROPERTY int collected() const { return _collected; }
    PROPERTY int capacity() const { return _sticks->size(); }
    // Shows the sticks that the player has collected so far.
    void restoreState();
    // Shows this many sticks of dynamite in the rack, without an animation.
    void showCollected(int count);
    // Adds a stick of dynamite to the rack, and lights it. Does nothing if the rack is full.
    void addStick();
    // Returns a task that shows the explosion and empties the rack.
    Ref<ITask> createBlastTask();

private:
    Ref<RaraClip> _rack;
    Ref<List<Ref<RaraClip>>> _sticks;
    int _collected = 0;
};

// Shows the result's feature "Dynamite". It has the cells that give sticks, the number of sticks "before" and "after"
// the spin, and whether the rack is "complete".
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

    Ref<DynamiteView> dynamiteView;
};

class SlotRoomManagerVevizoze3DA : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerVevizoze3DA() : MechanicRoomManager(MachineSpec::named("Vevizoze3DA")) {}

protected:
    // Adds the package with the large explosion, if the server names one.
    void addOwnLazyAssets(Ref<RemoteAssets> assets) override;
};

class ReelsManagerVevizoze3DA : public MechanicReelsManager {
    CLASS()
public:
    ReelsManagerVevizoze3DA() : MechanicReelsManager(MachineSpec::named("Vevizoze3DA")) {}

protected:
    // Returns the task to execute before the reels start: an empty sequence, to which scripts can add tasks.
    Ref<ITask> createBeforeStartSlotSpinTask() override;
};

class RegularSpinHandlerVevizoze3DA : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerVevizoze3DA() : MechanicSpinHandler(MachineSpec::named("Vevizoze3DA")) {}
    void restoreState() override;

protected:
    Ref<ITask> createFeatureTask() override;
};
