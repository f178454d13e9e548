#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/HashMap.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/SafeHooks.h"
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
    if (notifyAspect<"SlotRoomManagerBase.slotRoom">(this))
        return replacedResult<Ref<SlotRoom>>();
    return as<SlotRoom>(room());
}

Ref<SlotRoomLoginResponse> SlotRoomManagerBase::roomLoginResponse()
{
    if (notifyAspect<"SlotRoomManagerBase.roomLoginResponse">(this))
        return replacedResult<Ref<SlotRoomLoginResponse>>();
    return _roomLoginResponse;
}

Ref<RoomState> SlotRoomManagerBase::currentRoomState()
{
    if (notifyAspectSafely<"SlotRoomManagerBase.currentRoomState">(this))
        return replacedResult<Ref<RoomState>>();
    return slotPm ? slotPm->roomState() : nullptr;
}

Ref<RoomSignalsBase> SlotRoomManagerBase::signalsBase()
{
    if (notifyAspect<"SlotRoomManagerBase.signalsBase">(this))
        return replacedResult<Ref<RoomSignalsBase>>();
    return _slotRoomSignals;
}

Ref<SlotRoomSignals> SlotRoomManagerBase::signals()
{
    auto replaced = safelyReplaced<"SlotRoomManagerBase.signals", Ref<SlotRoomSignals>>(this);
    return replaced ? *replaced : _slotRoomSignals;
}

Ref<ISlotMainStage> SlotRoomManagerBase::slotMainStage()
{
    if (notifyAspectSafely<"SlotRoomManagerBase.slotMainStage">(this))
        return replacedResult<Ref<ISlotMainStage>>();
    return _slotMainStage;
}

Ref<RaraClip> SlotRoomManagerBase::getMainStageClip()
{
    if (notifyAspect<"SlotRoomManagerBase.getMainStageClip">(this))
        return replacedResult<Ref<RaraClip>>();
    return _slotMainStage ? _slotMainStage->mainRaraClip() : nullptr;
}

Ref<ISlotReelsManager> SlotRoomManagerBase::slotReelsManager()
{
    if (notifyAspectSafely<"SlotRoomManagerBase.slotReelsManager">(this))
        return replacedResult<Ref<ISlotReelsManager>>();
    return _slotReelsManager;
}

Ref<IRegularSpinHandler> SlotRoomManagerBase::regularSpinHandler()
{
    if (notifyAspect<"SlotRoomManagerBase.regularSpinHandler">(this))
        return replacedResult<Ref<IRegularSpinHandler>>();
    return RegularSpinHandlerBase::instance;
}

Ref<IFreeSpinsHandler> SlotRoomManagerBase::freeSpinsHandler()
{
    if (notifyAspect<"SlotRoomManagerBase.freeSpinsHandler">(this))
        return replacedResult<Ref<IFreeSpinsHandler>>();
    return FreeSpinsHandlerBase::instance;
}

Ref<IWinPainterHelper> SlotRoomManagerBase::getWinPainterHelper()
{
    if (notifyAspect<"SlotRoomManagerBase.getWinPainterHelper">(this))
        return replacedResult<Ref<IWinPainterHelper>>();
    if (!_winPainterHelper && _slotMainStage)
        _winPainterHelper = createWinPainterHelper();
    return _winPainterHelper;
}

Ref<IWinPainterHelper> SlotRoomManagerBase::createWinPainterHelper()
{
    if (notifyAspect<"SlotRoomManagerBase.createWinPainterHelper">(this))
        return replacedResult<Ref<IWinPainterHelper>>();
    return make<DefaultWinPainterHelper>();
}

// ---- What the machine is like ----

bool SlotRoomManagerBase::hasPaytable()
{
    return !notifyAspect<"SlotRoomManagerBase.hasPaytable">(this) || replacedResult<bool>();
}

bool SlotRoomManagerBase::hasGenericWin()
{
    return notifyAspect<"SlotRoomManagerBase.hasGenericWin">(this) && replacedResult<bool>();
}

Text SlotRoomManagerBase::controlPanelLinesAlternateText()
{
    if (notifyAspect<"SlotRoomManagerBase.controlPanelLinesAlternateText">(this))
        return replacedResult<Text>();
    return nullptr;
}

Ref<WebSlotControlPanelType> SlotRoomManagerBase::webSlotControlPanelType()
{
    if (notifyAspect<"SlotRoomManagerBase.webSlotControlPanelType">(this))
        return replacedResult<Ref<WebSlotControlPanelType>>();
    return WebSlotControlPanelType::Default;
}

bool SlotRoomManagerBase::hasClipDefinition(Text role)
{
    if (notifyAspect<"SlotRoomManagerBase.hasClipDefinition">(this, role))
        return replacedResult<bool>();
    return raraClipsNames && raraClipsNames->containsKey(role);
}

Text SlotRoomManagerBase::getClipDefinition(Text role)
{
    if (notifyAspect<"SlotRoomManagerBase.getClipDefinition">(this, role))
        return replacedResult<Text>();
    return raraClipsNames ? raraClipsNames->getValue(role).to<Text>() : nullptr;
}

Ref<RaraClip> SlotRoomManagerBase::createRaraClipByRole(Text role)
{
    if (notifyAspect<"SlotRoomManagerBase.createRaraClipByRole">(this, role))
        return replacedResult<Ref<RaraClip>>();
    Text linkage = getClipDefinition(role);
    if (!linkage)
        throw Error("No Role Found for: " + role);
    return GuiUtils::createClip(linkage);
}

Ref<ReelStripeCollection> SlotRoomManagerBase::getReelStripes(Text name)
{
    if (notifyAspect<"SlotRoomManagerBase.getReelStripes">(this, name))
        return replacedResult<Ref<ReelStripeCollection>>();
    return reelStripMap ? reelStripMap->get(name) : nullptr;
}

void SlotRoomManagerBase::setReelStripes(Text name, Ref<ReelStripeCollection> strips)
{
    if (notifyAspect<"SlotRoomManagerBase.setReelStripes">(this, name, strips))
        return;
    reelStripMap->set(name, strips);
}

// ---- For testers and analysts ----

Ref<List<Ref<List<Text>>>> SlotRoomManagerBase::getVisibleReels()
{
    if (notifyAspect<"SlotRoomManagerBase.getVisibleReels">(this))
        return replacedResult<Ref<List<Ref<List<Text>>>>>();
    auto reels = slotReelsManager();
    if (!reels || !reels->getSlotReelView())
        return nullptr;
    auto visible = make<List<Ref<List<Text>>>>();
    for (int reel = 0; reel < reels->getReelCount(); ++reel) {
        visible->push(make<List<Text>>());
        for (int line = 0; line < reels->getLineCount(); ++line)
            visible->last()->push(reels->getReelSymbolRL(reel, line)->symbolId->symbolName);
    }
    return visible;
}

Ref<List<Ref<DemoHook>>> SlotRoomManagerBase::getSlotMachineDemoHooks()
{
    if (notifyAspect<"SlotRoomManagerBase.getSlotMachineDemoHooks">(this))
        return replacedResult<Ref<List<Ref<DemoHook>>>>();
    return slotMachineDemoHooks;
}

Ref<List<Ref<DemoHook>>> SlotRoomManagerBase::getDemoHooks() { return make<List<Ref<DemoHook>>>(); }

Text SlotRoomManagerBase::getRoomLogoutStatsString()
{
    if (auto replaced = safelyReplaced<"SlotRoomManagerBase.getRoomLogoutStatsString", Text>(this))
        return *replaced;
    return "Spins Played: " + NumberFormatUtils::formatNumber(_spindPlayed);
}
