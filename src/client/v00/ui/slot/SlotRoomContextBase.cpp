/*
 * Fills the context of a slot room with its shared objects. The signals, the model and the command
 * come first, then the fixed list of models and views, then the stage and layout classes, some of
 * which depend on the platform. At the end a signal and a second hook let other code add to the
 * finished list.
 */
#include "v00/ui/slot/SlotRoomContextBase.h"

#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/RequiredClass.h"
#include "services/slot/SlotRoomCommand.h"

// These objects are created in this order, after the signals, the model and the command.
static constexpr const char* kModelsAndViews[] = {
    "SymbolBitmapRepository",
    "WinningResultDisplayManager",
    "SlotRoomMatchPm",
    "SlotRoomTournamentPm",
    "SlotRoomLeaderboardPm",
    "SlotRoomRaraJackpotPm",
    "SlotRoomFireJackpotPm",
    "SlotRoomBetLeaderboardPm",
    "SlotRoomPlayerJourneyPm",
    "MatchSuggestionPm",
    "UnlockRoomHintPm",
    "SpinResultProcessLog",
    "SlotSpinButton",
    "SlotTitleView",
    "FireJackpotViewManager",
    "BetLeaderboardGameViewManager",
    "ResizableSlotAssetsManager",
    "AceTournamentViewManager",
    "SlotRoomAceTournamentPm",
    "AceTournamentSoundManager",
    "DoubleUpPm",
    "DoubleUpCommand",
    "SlotSharedSignal",
};

void SlotRoomContextBase::createContextBeans()
{
    // A hook that takes over here also suppresses the signal and the later hook, so it has to
    // supply the whole context.
    if (notifyAspect<"SlotRoomContextBase.createContextBeans">(this))
        return;
    auto add = [this](const char* name, Text contextId = nullptr) {
        addContextClass(requiredClass(name).ref(), contextId);
    };
    bool isDesktop = Platform::current->isCanvasOrWindows();

    add("SlotRoomSignals");
    add("SlotMachinePm");
    // Added as a ready instance because its constructor needs the answer of isFullSpin(), which is
    // therefore fixed for as long as this command lives.
    addContextInstance("SlotRoomCommand", make<SlotRoomCommand>(isFullSpin()));
    for (auto* name : kModelsAndViews)
        add(name);
    // Both stage classes get the same context id, so code that looks up "slotMainStage" needn't
    // know the platform.
    add(isDesktop ? "SlotMainStageWeb" : "SlotMainStageMobile", "slotMainStage");
    add(isDesktop ? "WebSlotRoomLayoutTestHelper" : "MobileSlotRoomLayoutTestHelper");
    add("WinSoundPlaybackHelper", "winSoundPlaybackHelper");
    add("RoomLayoutManager", "layoutManager");
    add("SlotMainStageLayoutComponent", "mainStageLayoutComponent");

    createContextBeansSignal()->dispatch(this);
    notifyAspect<"SlotRoomContextBase.createContextBeans.after">(this);
}

bool SlotRoomContextBase::isFullSpin()
{
    return notifyAspect<"SlotRoomContextBase.isFullSpin", bool>(this).value_or(false);
}
