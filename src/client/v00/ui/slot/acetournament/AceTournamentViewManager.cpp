/*
 * Runs a slot room's display during an ace tournament. After the room has been prepared and fully
 * initialized, updateView() runs when the model reports new data and, once the player takes part,
 * on the ticks of the game timer. It copies the model's data and status into fields, and the
 * status found there from the previous run shows whether a change has to be acted on. Such changes
 * lock or free the spin button and lead from the popups before the start to the one for
 * calculating results and then to the end popup. From there, playAgain() joins again at the last
 * bet level, which leads back into the same loop.
 */
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeSpan.h"
#include "data/acetournament/AceTournamentMessages.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/GameTimer.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/acetournament/AceTournamentBeforeStartPopup.h"
#include "v00/ui/slot/acetournament/AceTournamentCalculatingResultsPopup.h"
#include "v00/ui/slot/acetournament/AceTournamentDataView.h"
#include "v00/ui/slot/acetournament/AceTournamentEndPopup.h"
#include "v00/ui/slot/acetournament/AceTournamentFeedViewManager.h"
#include "v00/ui/slot/acetournament/AceTournamentFlyingObjectsView.h"
#include "v00/ui/slot/acetournament/AceTournamentJoinPopup.h"
#include "v00/ui/slot/acetournament/AceTournamentPopups.h"
#include "v00/ui/slot/acetournament/AceTournamentSoundManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/rooms/vuzedivaza/VuzedivazaMachine.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }
static Ref<ISlotMainStage> mainStage() { return SlotRoomManager::instance->slotMainStage(); }
static Ref<Signal<>> eachSecond() { return GameTimer::instance()->application(); }

// Empties the field before it asks the popup to close, so that code that runs during the closing
// already finds null. A field that is null is skipped, so repeated calls do no harm.
template <class Popup> static void closeAndForget(Ref<Popup>& popup)
{
    if (auto open = std::exchange(popup, nullptr))
        open->closeThen(nullptr);
}

// ---- The room ----

void AceTournamentViewManager::init()
{
    instance = this;
    _flyingObjectsView = make<AceTournamentFlyingObjectsView>();
    feedViewManager = make<AceTournamentFeedViewManager>();
}

Ref<MapBase> AceTournamentViewManager::readSettings()
{
    auto clip = GuiUtils::createClipIfExists("com.orvanta.acetournament.AceTournametConfiguration");
    auto settings = clip ? clip->getClientProperty("json_properties").as<MapBase>() : nullptr;
    // The empty record lets callers read keys without checking for null.
    return settings ? settings : Ref<MapBase>(make<Record>());
}

void AceTournamentViewManager::prepareForTournaments()
{
    // destroy() does nothing until this is set. Answers and popup callbacks that arrive late check
    // it too, to find out whether the room is still in use.
    _isPrepared = true;
    auto settings = readSettings();
    secsBeforeStartForSecondPopup = settings->valueOf("secsBeforeStartForSecondPopup").toInt();
    secsBeforeEndForIndication = settings->valueOf("secsBeforeEndForIndication").toInt();
    _flyingObjectsView->init();
    // Tries the indexes 0 to 9 and keeps the panels that have a clip. A room may therefore have
    // fewer than ten panels, and gaps between the indexes are allowed.
    for (int index = 0; index < 10; ++index)
        if (auto panel = make<AceTournamentDataView>(index); panel->viewRaraClip()) {
            panel->init();
            dataViews->push(panel);
        }
    SlotRoomManager::instance->signals()->roomFullyInitialized()->addOnce(
        this, &AceTournamentViewManager::onRoomFullyInitialized);
}

void AceTournamentViewManager::onRoomFullyInitialized()
{
    AceTournamentSoundManager::instance->init();
    feedViewManager->init(dataViews);
    mainStage()->spinButton()->setLongTouchDisabled(true);
    model()->newDataArrived()->add(this, &AceTournamentViewManager::updateView);
    // The login response sets the model's data without dispatching newDataArrived, so the first
    // display has to be started here.
    updateView();
}

void AceTournamentViewManager::onEnterRoom()
{
    mainStage()->setSlotControlsEnabled(true);
    mainStage()->gotoAceTournamentMode();
    if (!model()->isActive())
        return;
    // Only the last branch starts the updates by timer. A player who is watching gets them in
    // onJoinedTournament(), after joining.
    if (Platform::current->isCanvasOrWindows())
        make<AceTournamentCanvasRejectPopup>()->show();
    else if (model()->tournamentData()->watchMode)
        make<AceTournamentJoinPopup>(true)->show();
    else
        eachSecond()->add(this, &AceTournamentViewManager::updateView);
}

void AceTournamentViewManager::onJoinedTournament(Ref<AceTournamentData> data)
{
    // The answer to a join request may arrive after destroy(), which resets this flag.
    if (!_isPrepared)
        return;
    // Passing false makes the model dispatch newDataArrived at once, so the view changes to the
    // joined tournament without waiting for the next tick.
    model()->updateTournamentData(data, false);
    eachSecond()->add(this, &AceTournamentViewManager::updateView);
}

void AceTournamentViewManager::destroy()
{
    // Resets the flag while testing it, so a second call, or a call for a room that was never
    // prepared, ends here.
    if (!std::exchange(_isPrepared, false))
        return;
    // Callbacks end first, so that no tick or signal reaches the panels while they are being taken
    // down.
    endCallbacks(this);
    closeAndForget(beforeStartPopup_1);
    closeAndForget(beforeStartPopup_2);
    closeAndForget(calculatingResultsPopup);
    closeAndForget(tournamentEndedPopup);
    // The model's destroy() sets its instance to null, so the model is checked before its
    // definition is read.
    if (auto definition = model() ? model()->tournamentDefinition() : nullptr; definition && definition->endPopupPakUrl)
        RaraPakLibrary::disposeLibraryMedia(definition->endPopupPakUrl);
    DestroyUtils::destroyAll(dataViews);
    dataViews->clear();
    _flyingObjectsView->destroy();
    feedViewManager->destroy();
}

// ---- Following the tournament ----

void AceTournamentViewManager::updateView()
{
    auto data = model()->tournamentData();
    if (!data)
        return clearView();
    // A tournament is new if none was displayed, if the id differs, or if the player has joined
    // the one being watched. In the last case the id stays the same: id 7 watched and then id 7
    // played still counts as new.
    bool isNew = !tournamentData || tournamentData->tournamentId != data->tournamentId
        || (tournamentData->watchMode && !data->watchMode);
    if (isNew) {
        clearView();
        _flyingObjectsView->initNewTournament();
    }
    tournamentData = data;
    // The status is stored for watchers too, before the return below. The old value is needed
    // further down to detect a change.
    auto before = std::exchange(tournamentStatus, data->tournamentStatus());
    if (data->watchMode)
        return clearView();

    // Runs before onStatusChanged(): when the status turns to playing, the popups for waiting are
    // closed first, and then the spin button is freed. A new tournament runs onStatusChanged()
    // even if its status equals that of the one before.
    showWaiting();
    if (isNew || tournamentStatus != before)
        onStatusChanged();
    for (auto& popup : {beforeStartPopup_1, beforeStartPopup_2})
        if (popup && popup->popupVisible())
            popup->updateView();
    AceTournamentSoundManager::instance->tickSound(data, tournamentStatus);
    _flyingObjectsView->updateView();
    feedViewManager->updateView(data);
    for (auto panel : dataViews)
        panel->updateView();
    showEndApproaching();
}

void AceTournamentViewManager::showWaiting()
{
    bool isPending = tournamentStatus == AceTournamentStatus::Pending;
    // If the setting is 10, the first popup belongs to 25000 ms left (25 > 10). At 10000 ms, 10 >
    // 10 is false, so the first popup closes and the second one takes over.
    bool isEarly = TimeSpan::computeMillisLeft(tournamentData->startTime) / 1000 > secsBeforeStartForSecondPopup;
    if (!isPending || !isEarly)
        closeAndForget(beforeStartPopup_1);
    if (!isPending)
        return closeAndForget(beforeStartPopup_2);

    mainStage()->mainRaraClip()->gotoAndStopIfExists("#Init");
    mainStage()->spinButton()->setForceDisabled(true);
    // A reference, so that the new popup is stored in the matching field. The field stays set when
    // the player closes the popup, which keeps the next tick from opening it again.
    auto& popup = isEarly ? beforeStartPopup_1 : beforeStartPopup_2;
    if (popup)
        return;
    popup = make<AceTournamentBeforeStartPopup>(isEarly ? "1" : "2", isEarly, isEarly, isEarly);
    popup->show();
}

void AceTournamentViewManager::onStatusChanged()
{
    // The pending status has no branch here, because showWaiting() handles it on each update.
    if (tournamentStatus == AceTournamentStatus::Playing) {
        // The server may have postponed the end, or set the clock back.
        closeAndForget(calculatingResultsPopup);
        mainStage()->spinButton()->setForceDisabled(false);
        AceTournamentSoundManager::instance->onTournamentStarted();
    } else if (tournamentStatus == AceTournamentStatus::Ended) {
        stopPlay();
        calculatingResultsPopup = make<AceTournamentCalculatingResultsPopup>();
        calculatingResultsPopup->show();
    } else if (tournamentStatus == AceTournamentStatus::Closed) {
        // A player whose device was asleep hasn't seen the tournament end.
        stopPlay();
        // If the status goes from playing straight to closed, there is no popup for calculating
        // results, and the end popup is opened directly. Otherwise that popup calls openEndPopup()
        // through the callback.
        if (calculatingResultsPopup)
            calculatingResultsPopup->loadEndPopupAndClosePopup({this, &AceTournamentViewManager::openEndPopup});
        else
            openEndPopup();
    }
}

void AceTournamentViewManager::stopPlay()
{
    VuzedivazaRoom::stopFrameAnimations();
    AceTournamentSoundManager::instance->onTournamentEnded();
    // In this class, only the playing branch of onStatusChanged() lifts this lock again.
    mainStage()->spinButton()->setForceDisabled(true);
    // Automatic spins would continue behind the popups, and the server would refuse them.
    SlotMachinePm::instance->stopAutoSpin();
}

void AceTournamentViewManager::showEndApproaching()
{
    // With a setting of 30, the animation starts at 30000 ms left. Once the clip has left "#Init",
    // the label no longer matches, so later ticks don't start the animation again.
    auto clip = mainStage()->mainRaraClip();
    if (TimeSpan::computeMillisLeft(tournamentData->endTime) / 1000 <= secsBeforeEndForIndication
        && clip->currentLabel() == "#Init")
        clip->gotoAndPlayIfExists("#CloseToEnd");
}

// Must bear repeated calls, because updateView() comes here on every run while there is no data or
// the player is watching. The end popup is left alone: playAgain() clears the view while it is
// still open.
void AceTournamentViewManager::clearView()
{
    closeAndForget(beforeStartPopup_1);
    closeAndForget(calculatingResultsPopup);
    _flyingObjectsView->clearView();
    for (auto panel : dataViews)
        panel->clearView();
    feedViewManager->clearView();
    AceTournamentSoundManager::instance->clear();
}

// ---- The end of the tournament, and the next one ----

void AceTournamentViewManager::openEndPopup()
{
    calculatingResultsPopup = nullptr;
    // The callback can arrive after destroy(), and an end popup that is already open must not get
    // a second one on top.
    if (tournamentEndedPopup || !_isPrepared)
        return;
    tournamentEndedPopup =
        make<AceTournamentEndPopup>(tournamentData, Function<void()>(this, &AceTournamentViewManager::playAgain));
    tournamentEndedPopup->show();
}

// Runs the given function in both cases: through closeThen() if there is a popup, or at once if
// there is none.
void AceTournamentViewManager::closeEndPopup(Function<void()> then)
{
    if (auto popup = std::exchange(tournamentEndedPopup, nullptr))
        popup->closeThen(then);
    else if (then)
        then();
}

void AceTournamentViewManager::playAgain()
{
    // Stops the ticks of the finished tournament while the answer is awaited. onJoinedTournament()
    // adds the listener again.
    eachSecond()->remove(this, &AceTournamentViewManager::updateView);
    clearView();
    auto level = model()->lastBetLevelDefinition();
    // The balance is checked here first, because joinTournament() would otherwise show its own
    // offers and not call onJoinedAgain(). Without a known or affordable level, the player chooses
    // in the join popup.
    if (level && model()->canAfford(level))
        model()->joinTournament(level, {this, &AceTournamentViewManager::onJoinedAgain});
    else
        closeEndPopup({this, &AceTournamentViewManager::openJoinPopup});
}

void AceTournamentViewManager::onJoinedAgain(Ref<AceTournamentJoinResponse> response)
{
    if (!response->tournamentData)
        return closeEndPopup({this, &AceTournamentViewManager::openJoinPopup});
    // The end popup has to be forgotten before the next tournament ends, since openEndPopup()
    // returns early while the field is set.
    closeEndPopup(nullptr);
    onJoinedTournament(response->tournamentData);
}

void AceTournamentViewManager::openJoinPopup()
{
    // This runs after a popup has closed, and the room may have been destroyed by then.
    if (_isPrepared)
        make<AceTournamentJoinPopup>(false)->show();
}
