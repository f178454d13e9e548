/*
 * Gives the other parts of the slot room access to the room manager's parts, machine properties,
 * clips, reel strips and tester data. Except for getDemoHooks, each method first asks an aspect
 * hook under its own name, and the hook's answer replaces the built-in one. Without an answer, the
 * method falls back to a field, a shared handler instance or a constant. The clip and strip
 * lookups read maps that the set-up steps fill, so they have little to offer before
 * initializeRoomManagerPostLoad has run.
 */
#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/DemoHook.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/RoomSignalsBase.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/WebSlotControlPanelType.h"
#include "v00/ui/slot/flow/FreeSpinsHandlerBase.h"
#include "v00/ui/slot/flow/IFreeSpinsHandler.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/painters/DefaultWinPainterHelper.h"
#include "v00/ui/slot/reels/painters/IWinPainterHelper.h"

Ref<SlotRoom> SlotRoomManagerBase::slotRoom()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.slotRoom", Ref<SlotRoom>>(this))
        return *replaced;
    return as<SlotRoom>(room());
}

Ref<SlotRoomLoginResponse> SlotRoomManagerBase::roomLoginResponse()
{
    return notifyAspect<"SlotRoomManagerBase.roomLoginResponse", Ref<SlotRoomLoginResponse>>(this).value_or(
        _roomLoginResponse);
}

Ref<RoomState> SlotRoomManagerBase::currentRoomState()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.currentRoomState", Ref<RoomState>>(this))
        return *replaced;
    // There is no state before slotPm exists, so callers that may run early must expect null.
    return slotPm ? slotPm->roomState() : nullptr;
}

Ref<RoomSignalsBase> SlotRoomManagerBase::signalsBase()
{
    // Falls back to the same field as signals(), but under a hook name of its own. A hook that
    // replaces only one of the two leaves callers with two different signal objects.
    return notifyAspect<"SlotRoomManagerBase.signalsBase", Ref<RoomSignalsBase>>(this).value_or(_slotRoomSignals);
}

Ref<SlotRoomSignals> SlotRoomManagerBase::signals()
{
    auto replaced = notifyAspect<"SlotRoomManagerBase.signals", Ref<SlotRoomSignals>>(this);
    return replaced ? *replaced : _slotRoomSignals;
}

Ref<ISlotMainStage> SlotRoomManagerBase::slotMainStage()
{
    return notifyAspect<"SlotRoomManagerBase.slotMainStage", Ref<ISlotMainStage>>(this).value_or(_slotMainStage);
}

Ref<RaraClip> SlotRoomManagerBase::getMainStageClip()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getMainStageClip", Ref<RaraClip>>(this))
        return *replaced;
    // Reads the field and not slotMainStage(), so a hook that replaces the stage has no effect on
    // this clip. Null until the stage exists.
    return _slotMainStage ? _slotMainStage->mainRaraClip() : nullptr;
}

Ref<ISlotReelsManager> SlotRoomManagerBase::slotReelsManager()
{
    return notifyAspect<"SlotRoomManagerBase.slotReelsManager", Ref<ISlotReelsManager>>(this).value_or(
        _slotReelsManager);
}

Ref<IRegularSpinHandler> SlotRoomManagerBase::regularSpinHandler()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.regularSpinHandler", Ref<IRegularSpinHandler>>(this))
        return *replaced;
    return RegularSpinHandlerBase::instance;
}

Ref<IFreeSpinsHandler> SlotRoomManagerBase::freeSpinsHandler()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.freeSpinsHandler", Ref<IFreeSpinsHandler>>(this))
        return *replaced;
    // May be null for a machine that has no free spins. dropUnplayableFreeSpins relies on that to
    // discard free spins that the machine can't play.
    return FreeSpinsHandlerBase::instance;
}

Ref<IWinPainterHelper> SlotRoomManagerBase::getWinPainterHelper()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getWinPainterHelper", Ref<IWinPainterHelper>>(this))
        return *replaced;
    // Created on first use and then kept. Before the stage exists nothing is stored and the result
    // is null, so a later call tries again.
    if (!_winPainterHelper && _slotMainStage)
        _winPainterHelper = createWinPainterHelper();
    return _winPainterHelper;
}

Ref<IWinPainterHelper> SlotRoomManagerBase::createWinPainterHelper()
{
    // Asked only when no helper is kept yet, and getWinPainterHelper then keeps the answer. The
    // hook of getWinPainterHelper itself is asked on each call.
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.createWinPainterHelper", Ref<IWinPainterHelper>>(this))
        return *replaced;
    return make<DefaultWinPainterHelper>();
}

// ---- Properties of the machine ----

bool SlotRoomManagerBase::hasPaytable()
{
    // If this is false, determinePaytableButtonOnMobile disables the pay table button during
    // set-up.
    return notifyAspect<"SlotRoomManagerBase.hasPaytable", bool>(this).value_or(true);
}

bool SlotRoomManagerBase::hasGenericWin()
{
    return notifyAspect<"SlotRoomManagerBase.hasGenericWin", bool>(this).value_or(false);
}

Text SlotRoomManagerBase::controlPanelLinesAlternateText()
{
    return notifyAspect<"SlotRoomManagerBase.controlPanelLinesAlternateText", Text>(this).value_or(nullptr);
}

Ref<WebSlotControlPanelType> SlotRoomManagerBase::webSlotControlPanelType()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.webSlotControlPanelType", Ref<WebSlotControlPanelType>>(this))
        return *replaced;
    return WebSlotControlPanelType::Default;
}

bool SlotRoomManagerBase::hasClipDefinition(Text role)
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.hasClipDefinition", bool>(this, role))
        return *replaced;
    // Has a hook separate from that of getClipDefinition. A hook that adds a role has to answer
    // both, or a caller that checks here first won't find it.
    return raraClipsNames && raraClipsNames->containsKey(role);
}

Text SlotRoomManagerBase::getClipDefinition(Text role)
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getClipDefinition", Text>(this, role))
        return *replaced;
    return raraClipsNames ? raraClipsNames->getValue(role).to<Text>() : nullptr;
}

Ref<RaraClip> SlotRoomManagerBase::createRaraClipByRole(Text role)
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.createRaraClipByRole", Ref<RaraClip>>(this, role))
        return *replaced;
    // Goes through the hook of getClipDefinition, so replacing a definition there also changes the
    // clip made here. A role without a definition throws, so callers with an optional role should
    // ask hasClipDefinition first.
    Text linkage = getClipDefinition(role);
    if (!linkage)
        throw Error("No Role Found for: " + role);
    return GuiUtils::createClip(linkage);
}

Ref<ReelStripeCollection> SlotRoomManagerBase::getReelStripes(Text name)
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getReelStripes", Ref<ReelStripeCollection>>(this, name))
        return *replaced;
    // Null before the strips are set up. isMissingFromReels also expects null for a name without a
    // collection.
    return reelStripMap ? reelStripMap->get(name) : nullptr;
}

void SlotRoomManagerBase::setReelStripes(Text name, Ref<ReelStripeCollection> strips)
{
    if (notifyAspect<"SlotRoomManagerBase.setReelStripes">(this, name, strips))
        return;
    // The map must already exist. initSlotReelsStripes makes a new one, so strips can be set only
    // after it, for example in initializeRoom.
    reelStripMap->set(name, strips);
}

// ---- For testers and analysts ----

Ref<List<Ref<List<Text>>>> SlotRoomManagerBase::getVisibleReels()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getVisibleReels", Ref<List<Ref<List<Text>>>>>(this))
        return *replaced;
    auto reels = slotReelsManager();
    // The symbols are read from the reels on screen, so without a reel view there is nothing to
    // report.
    if (!reels || !reels->getSlotReelView())
        return nullptr;
    auto visible = make<List<Ref<List<Text>>>>();
    // The outer list goes by reel and the inner one by line. With 5 reels and 3 lines the result
    // is 5 lists of 3 names.
    for (int reel = 0; reel < reels->getReelCount(); ++reel) {
        visible->push(make<List<Text>>());
        for (int line = 0; line < reels->getLineCount(); ++line)
            visible->last()->push(reels->getReelSymbolRL(reel, line)->symbolId->symbolName);
    }
    return visible;
}

Ref<List<Ref<DemoHook>>> SlotRoomManagerBase::getSlotMachineDemoHooks()
{
    // initSlotMachineDemoHooks fills this list, and leaves it untouched when the login response
    // offers no hooks.
    return notifyAspect<"SlotRoomManagerBase.getSlotMachineDemoHooks", Ref<List<Ref<DemoHook>>>>(this).value_or(
        slotMachineDemoHooks);
}

// Returns a new empty list on each call, so adding to it changes nothing in the room.
Ref<List<Ref<DemoHook>>> SlotRoomManagerBase::getDemoHooks() { return make<List<Ref<DemoHook>>>(); }

Text SlotRoomManagerBase::getRoomLogoutStatsString()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getRoomLogoutStatsString", Text>(this))
        return *replaced;
    // incSpinsPlayed counts only a result that requires no further respin. A spin followed by two
    // respins therefore adds 1 here, not 3.
    return "Spins Played: " + NumberFormatUtils::formatNumber(_spindPlayed);
}
