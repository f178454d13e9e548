#pragma once

// A slot machine on which wilds stick in honey while the other symbols spin again, as long as new wilds appear.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/reels/reelView/SlotReelView_MechanicalSlot.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

class SymbolLocation;

// Reels with a layer in front of them for the wilds that stay.
class SlotReelViewZavuvUze : public SlotReelView_MechanicalSlot {
    CLASS()
public:
    PROPERTY Ref<Container> stickyLayer();

private:
    Ref<Container> _stickyLayer;
};

// Shows the wilds that stick to their cells during a respin. While the reels turn, a picture of the wild covers its
// cell. When they have stopped, only the rim of honey is visible, around the symbol on the reel.
class ZavuvUzeStickyManager : public Object, public virtual Destroyable {
    CLASS()
public:
    ZavuvUzeStickyManager();

    // Keeps the wilds of the last result if a respin follows, and removes all others. Returns whether there are new
    // ones.
    bool holdForNextSpin(bool showsSticking);
    // Shows the wilds again to a player who left the room before a respin.
    void restoreFormerSticky() { holdForNextSpin(false); }
    // Returns a task that makes the rims of honey around the wilds shine.
    Ref<ITask> getWinTask();
    PROPERTY int stickyCount() const { return _stickies->size(); }
    void destroy() override;

    // True until the first spin in the room has started. Until then, the wilds of the previous visit are shown without
    // the animation in which they stick.
    bool isFirstSpinAfterLogin = true;

private:
    Ref<RaraClip> createSticky(const Ref<SymbolLocation>& cell, const Ref<SymbolId>& wild);
    void setCovering(bool covers);
    void release();

    // The wilds by the hash code of their cell.
    Ref<Map<int, Ref<RaraClip>>> _stickies = make<Map<int, Ref<RaraClip>>>();
};

// Shows before the reels start that new wilds stick.
class ZavuvUzeStickyWildTask : public TaskSequence {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

// The machine's pay table. It shows the wilds with their rims of honey.
class PayTableViewZavuvUze : public PayTableView {
    CLASS()
protected:
    Ref<DisplayObject> getDisplayObjectFromReelSymbol(Ref<ReelSymbolDefinition> definition, Text viewName) override;
};

class ZavuvUzeRoom : public MechanicRoom {
    CLASS()
public:
    void init() override;
    void destroy() override;

    Ref<ZavuvUzeStickyManager> stickyManager;
};

class SlotRoomManagerZavuvUze : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerZavuvUze() : MechanicRoomManager(MachineSpec::named("ZavuvUze")) {}

protected:
    Ref<PayTableView> getPayTableView() override { return make<PayTableViewZavuvUze>(); }
    void beforeDispatchingSpinRequest(
        Ref<SlotMachineSpinRequestMessage> message, bool freeSpins, bool newSpinSession) override;
};

class ReelsManagerZavuvUze : public MechanicReelsManager {
    CLASS()
public:
    ReelsManagerZavuvUze() : MechanicReelsManager(MachineSpec::named("ZavuvUze")) {}

protected:
    Ref<ISlotReelView> createDefaultSlotReelView() override;
    Ref<ITask> createBeforeStartSlotSpinTask() override;
    // Returns the strips for the next spin. During a respin, these are the strips that the room manager has already
    // chosen for it.
    Ref<ReelStripeCollection> updateStripsFromRoomStateSwappableReelsData() override;
};

class RegularSpinHandlerZavuvUze : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerZavuvUze() : MechanicSpinHandler(MachineSpec::named("ZavuvUze")) {}

    void restoreState() override;
    Ref<ITask> getAdditionalTasks();

protected:
    ExtraTaskSource extraTaskSource() override { return {this, &RegularSpinHandlerZavuvUze::getAdditionalTasks}; }
};
