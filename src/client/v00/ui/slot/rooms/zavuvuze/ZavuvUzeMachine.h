#pragma once

// The hive: a wild sticks in honey, and the other symbols spin again for as long as new ones come.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/reels/reelView/SlotReelView_MechanicalSlot.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

class SymbolLocation;

// Reels with a layer before them for what stays while they turn.
class SlotReelViewZavuvUze : public SlotReelView_MechanicalSlot {
    CLASS()
public:
    PROPERTY Ref<Container> stickyLayer();

private:
    Ref<Container> _stickyLayer;
};

// The wilds that stick. While the reels turn, each is a picture on a ground of honey that hides its cell; when they
// stand, only its rim is left, around the reel's own symbol.
class ZavuvUzeStickyManager : public Object, public virtual Destroyable {
    CLASS()
public:
    ZavuvUzeStickyManager();

    // Holds those of the last result if a respin follows it, else lets go of all. Answers whether any is new.
    bool holdForNextSpin(bool showsSticking);
    // For a player who has left before a respin.
    void restoreFormerSticky() { holdForNextSpin(false); }
    // Their rims shine.
    Ref<ITask> getWinTask();
    PROPERTY int stickyCount() const { return _stickies->size(); }
    void destroy() override;

    // The player has not seen the wilds land that stick in it.
    bool isFirstSpinAfterLogin = true;

private:
    Ref<RaraClip> createSticky(const Ref<SymbolLocation>& cell, const Ref<SymbolId>& wild);
    void setCovering(bool covers);
    void release();

    // By the hash code of their cell.
    Ref<Map<int, Ref<RaraClip>>> _stickies = make<Map<int, Ref<RaraClip>>>();
};

// Before the reels start: new wilds are seen to stick.
class ZavuvUzeStickyWildTask : public TaskSequence {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

// Shows the wilds in their rims of honey.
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
    // They are asked for after the room manager has chosen those of a respin, and must not undo that.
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
