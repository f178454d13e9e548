/*
 * Fills the rows of the tournament panel from the standings in the room's model and moves the
 * user's row up when a spin improves the rank. The rows themselves record what the user has
 * already seen, and computeAppUserChanged() compares them with the newest standings. A poll may
 * redraw the rows only if this doesn't reveal the result of a spin too early. While
 * _isAppUserAnimationsRunning is set, neither polls nor spin results redraw anything, and clearing
 * it catches up. init() must run before prepareForTournament(), which uses the model fetched
 * there.
 */
#include "v00/ui/slot/tournaments/TournamentDataView.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/tournaments/TournamentData.h"
#include "platform/log/Log.h"
#include "platform/tween/Timeline.h"
#include "platform/tween/Tween.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/tournaments/TournamentLeaderBoardPopup.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"
#include "v00/ui/slot/tournaments/TournamentSounds.h"

static constinit Log logger(TournamentDataView::record);

// ---- A row ----

TournamentDataEntryView::TournamentDataEntryView(int index, Ref<RaraClip> clip)
    : ContestRowView(clip), index(index), _spinsLeftLabel(TickupHelper::fish(clip, "spinsLeftLabel"))
{
}

void TournamentDataEntryView::updateEntry(Ref<TournamentPlayer> player, Ref<TournamentPlayer> previous)
{
    if (!player)
        return clear();
    // NaN marks a missing earlier score, since 0 would be a real one.
    show(Standing::of(*player), previous ? previous->score : NaN);
    _spinsLeftLabel->setValue(player->spinsLeft);
}

Ref<RaraClip> TournamentDataEntryView::spinsLeftLabelMC() const { return mainClip()->fishRaraClip("spinsLeftLabelMC"); }

Ref<DisplayObject> TournamentDataEntryView::boosterParticlesTarget() const
{
    auto target = mainClip()->fish("boosterParticlesTarget");
    return target ? target : Ref<DisplayObject>(mainClip());
}

Text TournamentPlayerDataChanges::toString() const
{
    return Text("{score ") + scoreChange + ", rank " + rankChange + ", spinsLeft " + spinsLeftChange + "}";
}

// ---- The panel ----

void TournamentDataView::init()
{
    createHolder("_TournamentDataView");
    // The panel holds its own reference, so it can still use the model after the model has cleared
    // its static instance.
    _slotRoomTournamentPm = SlotRoomTournamentPm::instance;
}

void TournamentDataView::prepareForTournament()
{
    _mainClip = GuiUtils::createClip("com.orvanta.tournaments.TournamentDataView");
    dock(_mainClip);
    Text backgroundLabel = Platform::current->isMobile() ? "#Mobile" : "#Web";
    logger.info("backgroundLabel: {0}", backgroundLabel);
    ClipUtils::fishAndStop(_mainClip, "mainBackground", backgroundLabel);
    _totalPlayersLabel = as<ITextField>(_mainClip->fishSmartTextField("totalPlayersLabel"));
    _timeRemainingLabel = as<ITextField>(_mainClip->fishSmartTextField("timeRemainingLabel"));
    createLeaderBoardEntries();
    _mainClip->fishSmartButton("leaderBoardButton")->clicked()->add(this, &TournamentDataView::onLeaderBoardClick);

    auto model = _slotRoomTournamentPm;
    model->visuallyUpdateAppUserDataSignal->add(this, &TournamentDataView::onVisuallyUpdateAppUserData);
    // The signal reports only later changes, so standings that are already there are drawn now.
    // The labels and rows must exist by this point.
    onVisuallyUpdateAppUserData();
    model->tournamentDataPollingDataArrived->add(this, &TournamentDataView::onTournamentPollingDataArrived);
    // Doesn't use spinRequest, because the rows are redrawn when a spin starts, which would undo this change.
    SlotRoomManager::instance->signals()->beforeDispatchingSpinRequest()->add(this, &TournamentDataView::onSpinRequest);
    GameTimer::instance()->application()->add(this, &TournamentDataView::onTimerTick);
    onTimerTick();
}

void TournamentDataView::createLeaderBoardEntries()
{
    for (auto clip : _mainClip->fishClipsByIndex("player_")) {
        // The size before the push is the index of the new row, so rows count from 0 and
        // _entryLocations[i] is the resting height of row i. The heights stay in this order even
        // when rows change places.
        _leaderBoardEntries->push(make<TournamentDataEntryView>(_leaderBoardEntries->size(), clip));
        _entryLocations->push(clip->y());
    }
}

void TournamentDataView::destroy()
{
    logger.debug("##_ Destroying");
    DestroyUtils::destroyAll(_leaderBoardEntries);
}

// ---- Its rows ----

Ref<TournamentDataEntryView> TournamentDataView::appUserEntry() const
{
    // Goes by what the rows display, not by the newest standings, so the user may be in the
    // standings and still have no row.
    return firstIn(_leaderBoardEntries, [](auto& entry) { return entry.isAppUser(); });
}

void TournamentDataView::updateLeaderBoard(Ref<TournamentData> data)
{
    data = data ? data : _slotRoomTournamentPm->getTournamentData();
    if (!data)
        return;
    // The old data supplies each player's earlier score. If the same data is drawn again, both are
    // the same object and no score differs.
    auto previous = std::exchange(_data, data);
    auto players = presentIn(data->players);
    // The picked places are used as indexes into `players`, so both lists must keep the players in
    // the same order.
    auto places = Standing::pick(Standing::allOf(data->players), 5);
    for (int i = 0; i < _leaderBoardEntries->size(); ++i) {
        // Rows without a player are cleared. With three players and five rows, rows 3 and 4 get
        // null.
        auto player = i < int(places.size()) ? players[size_t(places[size_t(i)])] : nullptr;
        _leaderBoardEntries[i]->updateEntry(player, player && previous ? previous->getPlayer(player->id) : nullptr);
    }
    _totalPlayersLabel->setText(Text::of(data->playerCount));
}

Ref<TournamentPlayerDataChanges> TournamentDataView::computeAppUserChanged() const
{
    auto data = _slotRoomTournamentPm->getTournamentData();
    auto player = data ? data->appUser() : nullptr;
    auto entry = appUserEntry();
    if (!player || !entry)
        return nullptr;
    // Newest minus displayed. If the row shows score 500, rank 4 and 9 spins, and the standings
    // say 650, 2 and 9, the changes are 150, -2 and 0. A negative rank change is therefore an
    // improvement.
    return make<TournamentPlayerDataChanges>(player->score - entry->score(), player->rank - entry->rankLabel()->value(),
        player->spinsLeft - entry->spinsLeftLabel()->value());
}

void TournamentDataView::onTournamentPollingDataArrived()
{
    // Nothing is lost by returning, because the model keeps the standings and
    // clearAppUserAnimationsFlag() draws them later.
    if (_isAppUserAnimationsRunning)
        return logger.debug("Tournament Polling Data Arrived, BUT isAppUserAnimationsRunning is '{0}', aborting",
            _isAppUserAnimationsRunning);
    auto changes = computeAppUserChanged();
    // Other players may overtake a player who doesn't spin, and no spin will update the row.
    bool isResting = SlotRoomManager::instance->isMainGameStateIdle();
    // A changed score or spin count waits until the result has been shown. A change of rank alone,
    // such as from 3 to 4 because an opponent scored, is drawn at once if the reels rest, but
    // waits during a spin. If no row shows the user, there is nothing to give away and the rows
    // are redrawn.
    if (changes && (changes->comesFromSpin() || (changes->anyChange() && !isResting)))
        return logger.debug("Tournament Polling Data Arrived, BUT it contains UPDATED DATA about the App User - Leader "
                            "Board will not be updated until any spins complete {0}",
            changes);
    if (changes)
        logger.debug("Tournament Polling Data Arrived, its data about the App User is the same - Updating Leader board "
                     "(with opponents)");
    updateLeaderBoard();
}

void TournamentDataView::onVisuallyUpdateAppUserData()
{
    if (_isAppUserAnimationsRunning)
        return logger.debug(
            "App User update: isAppUserAnimationsRunning is '{0}', aborting", _isAppUserAnimationsRunning);
    auto changes = computeAppUserChanged();
    // Without a gain in score there is nothing to animate, so the rows are redrawn and the flag
    // stays clear. This also covers the first drawing, when no row shows the user yet.
    if (!changes || changes->scoreChange <= 0)
        return updateLeaderBoard();

    // Neither the data nor the user can be null here, because computeAppUserChanged() would have
    // returned null.
    auto data = _slotRoomTournamentPm->getTournamentData();
    auto player = data->appUser();
    // The user's row has to be drawn over the rows that it passes.
    GuiUtils::moveToFront(appUserEntry()->mainClip());
    // Ranks count from 1 and rows from 0, so a rank no greater than the row's index lies at least
    // one row higher. From row 4, rank 2 moves the user to row 1. An improvement from rank 40 to
    // 20 moves nothing, and the row only gets new values.
    if (changes->rankImproved() && player->rank >= 1 && player->rank <= std::min(4, appUserEntry()->index)) {
        moveAppUserEntryAndUpdateView(player, data);
    } else {
        logger.debug("App User update: Score changed to {0}", player->score);
        updateLeaderBoard(data);
    }
    logger.debug("Raising 'App-User Animations' Flag");
    _isAppUserAnimationsRunning = "Score/Rank Update";
    // Holds back further redraws for 2500 ms, so that the animation can finish.
    invokeLaterInRoom({this, &TournamentDataView::clearAppUserAnimationsFlag}, 2500);
}

void TournamentDataView::clearAppUserAnimationsFlag()
{
    logger.debug("Clearing 'App-User Animations' Flag, which is currently {0}", _isAppUserAnimationsRunning);
    // Must be cleared before the update below, which would otherwise return at once. If that
    // update finds another gain, it raises the flag again.
    _isAppUserAnimationsRunning = nullptr;
    // Shows what has arrived during the animation. If the reels are turning, this must wait for the result of the spin.
    if (SlotRoomManager::instance->isMainGameStateIdle())
        onVisuallyUpdateAppUserData();
}

void TournamentDataView::moveAppUserEntryAndUpdateView(Ref<TournamentPlayer> player, Ref<TournamentData> data)
{
    auto moveTo = [&](Ref<TournamentDataEntryView> entry, int place) {
        // The index changes at once, while the clip is still sliding to its new height.
        entry->index = place;
        return Tween::to(entry->mainClip(), 0.3, {{"y", _entryLocations[place]}});
    };
    auto own = appUserEntry();
    std::vector<Ref<Playing>> passed;
    // Each row between the new and the old place moves down by one. For a user in row 4 with rank
    // 2, rows 3, 2 and 1 go to 4, 3 and 2, and the user's row goes to 1.
    for (int i = own->index - 1; i >= player->rank - 1; --i)
        passed.push_back(moveTo(_leaderBoardEntries[i], i + 1));
    make<Timeline>()->append(moveTo(own, player->rank - 1))->appendAll(passed)->appendGap(0.5);

    // updateLeaderBoard() fills rows by their position in the list, so the list must follow the
    // new indexes first. Otherwise the user's values would be written to a row that is moving
    // down.
    _leaderBoardEntries->sort([](auto& a, auto& b) { return a->index < b->index; });
    updateLeaderBoard(data);
}

void TournamentDataView::onSpinRequest(Ref<SlotMachineSpinRequestMessage>, bool, bool beginsSession)
{
    auto entry = appUserEntry();
    if (!entry || !beginsSession)
        return;
    // Counts the spin down when it is requested. When its result brings the same number, the spins
    // show no change. A request that doesn't begin a session leaves the number alone.
    entry->spinsLeftLabel()->incrementValue(-1);

    auto sounds = TournamentSounds::instance();
    for (auto& [left, sound] : {std::pair{20, sounds->SpinsLeft20}, {10, sounds->SpinsLeft10}, {5, sounds->SpinsLeft5}})
        if (entry->spinsLeftLabel()->value() == left)
            sound->play();
}

void TournamentDataView::onTimerTick()
{
    auto data = _slotRoomTournamentPm->getTournamentData();
    if (!data)
        return;
    Text timeLeft = TimeSpan::formatTimeLeftUntilDate(data->expiryTime);
    // Without a remaining time, a placeholder is shown and the clock is hidden.
    _timeRemainingLabel->setText(timeLeft ? timeLeft : "--:--:--");
    ContainerUtils::setVisible(_mainClip, "clock", bool(timeLeft));
}

void TournamentDataView::onLeaderBoardClick()
{
    make<TournamentLeaderBoardPopup>(
        _slotRoomTournamentPm->tournamentId(), nullptr, TournamentLeaderBoardPopup::DURING_TOURNAMENT)
        ->show();
}

// ---- Boosters ----

void TournamentDataView::onTargetAnimationStarting()
{
    // Stops redraws until onTargetAnimationEnded(). Otherwise new standings could set the final
    // number of spins before the steps of getIncreaseSpinsLeftTask() have counted up to it.
    _isAppUserAnimationsRunning = "Booster Target Animation";
    logger.debug("_isAppUserAnimationsRunning was set to {0}", _isAppUserAnimationsRunning);
}

Ref<DisplayObject> TournamentDataView::getBoosterParticlesTarget()
{
    auto entry = appUserEntry();
    return entry ? entry->boosterParticlesTarget() : Ref<DisplayObject>(_mainClip);
}

Ref<TaskSequence> TournamentDataView::getIncreaseSpinsLeftTask(int deltaSpins)
{
    auto steps = make<TaskSequence>();
    auto entry = appUserEntry();
    // Adds two steps for each spin, the count and then its effect, so 3 spins give six steps.
    // Without a row for the user, or with no spins to add, the sequence is empty but not null.
    for (int i = 0; entry && i < deltaSpins; ++i) {
        steps->appendMethod({entry, [entry] { entry->spinsLeftLabel()->incrementValue(); }});
        steps->appendClipPlay(entry->spinsLeftLabelMC(), "#OnIncrease");
    }
    return steps;
}

void TournamentDataView::onTargetAnimationEnded()
{
    logger.debug("onTargetAnimationEnded is called");
    // Also draws the standings that arrived in the meantime, if the reels are at rest.
    clearAppUserAnimationsFlag();
}
