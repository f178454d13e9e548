/*
 * Fills the panels of an ace tournament from the room's model. AceTournamentDataView::updateView
 * keeps the old data as the previous data and then gives each row its player; the rows use that
 * previous data to decide where a score counts from and where a row slides from. The prize pool
 * and the end time skip values that haven't changed, so repeated updates don't disturb them.
 * AceTournamentFeedView works separately: it holds a short list of news and redraws its lines when
 * the list changes.
 */
#include "v00/ui/slot/acetournament/AceTournamentDataView.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeSpan.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "data/slot/WinScale.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/acetournament/AceTournamentFeedViewManager.h"
#include "v00/ui/slot/acetournament/AceTournamentFlyingObjectsView.h"
#include "v00/ui/slot/acetournament/AceTournamentSoundManager.h"
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }
static Ref<RaraClip> mainClipOfRoom() { return SlotRoomManager::instance->slotMainStage()->mainRaraClip(); }
static Ref<WinScale> scaleOf(double gain) { return WinScale::compute(gain, ContestHelper::TOTAL_BET_IN_MATCH); }

// ---- A row ----

AceTournamentPlayerEntryView::AceTournamentPlayerEntryView(
    Ref<RaraClip> clip, int playerIndex, Ref<AceTournamentDataView> dataView)
    : ContestRowView(clip), playerIndex(playerIndex), _dataView(dataView)
{
}

void AceTournamentPlayerEntryView::updateView(Ref<AceTournamentPlayerData> player)
{
    if (!player)
        return clearView();
    auto standing = Standing::of(*player);
    if (standing.isAppUser) {
        double caught = AceTournamentViewManager::instance->flyingObjectsView()->flyingObjectsScore();
        // Objects that were just caught may not be in the data yet, so the larger number is used.
        // With a spins score of 1000, 50 caught and 30 in the data, the row shows 1050, and still
        // does once the data has 50 too. Adding both numbers would count objects twice.
        standing.score = player->spinsScore + std::max(caught, player->flyingObjectsScore);
    }
    auto previousData = _dataView->prevTournamentData();
    auto previous = previousData ? previousData->getPlayer(player->userId) : nullptr;
    // Must be read before show(), after which the row may belong to another player.
    bool isSamePlayer = userId() == player->userId;

    // The score counts from what this row shows or, if the player is new to the row, from the
    // player's previous total. NaN means that there is no earlier score.
    double from = isSamePlayer ? score() : previous ? previous->totalScore() : NaN;
    show(standing, from, _dataView->configuration()->get("playerViewTickupTimeIsSecs").toNumber());
    // Only the gain from spins is cheered, so caught objects don't cause a remark. Other rows
    // slide from where the player was before, for example from row 3 to row 1.
    if (isOnlyAppUserEntry() && previous)
        cheer(player->spinsScore - previous->spinsScore);
    else if (auto left = isSamePlayer ? nullptr : _dataView->previousEntryOf(player->userId))
        slideFrom(left->homeY());
}

void AceTournamentPlayerEntryView::cheer(double gain)
{
    if (gain <= 0)
        return;
    auto sounds = AceTournamentSounds::instance();
    if (scoreLabel())
        scoreLabel()->getCompleteSignal()->addOnce(this, &AceTournamentPlayerEntryView::onCountedUp);
    auto speaker = AceTournamentSoundManager::instance;
    if (!speaker->canPlayVoiceoverNow())
        return;
    int order = scaleOf(gain)->order();
    // The scales are tested from the largest down; a gain below Medium still gets the LowWin
    // remark.
    auto remark = order >= WinScale::Big->order() ? sounds->BigWin
        : order >= WinScale::Medium->order()      ? sounds->MediumWin
                                                  : sounds->LowWin;
    remark->play();
    speaker->onPlayedVoiceover();
}

void AceTournamentPlayerEntryView::onCountedUp() { AceTournamentSounds::instance()->TickupEnd->play(); }

// ---- A panel ----

AceTournamentDataView::AceTournamentDataView(int index)
{
    Text name = Text("AceTournamentDataView_") + index;
    _view = mainClipOfRoom()->fishRaraClip(name);
    // The package is tried only if the main clip has no such panel. If neither has it, _view stays
    // null, and init must not be called, because it uses _view.
    if (Text linkage = "com.orvanta.acetournament." + name; !_view && RaraPakLibrary::hasLinkage(linkage))
        _view = GuiUtils::createClipIfExists(linkage);
}

void AceTournamentDataView::init()
{
    if (!_view->parent() && _view->containsClientProperty("json_layoutConfiguration")) {
        createHolder("_AceTournamentDataView");
        dock(_view);
    }
    readConfiguration(_view,
        {{"timerEndingSoonColor", "0xFF0000"}, {"timerEndingSoonTimeInSecs", 5}, {"timerEndingSoonSoundTimeInSecs", 0},
            {"playerViewUpdateMinTime", 0}, {"playerViewTickupTimeIsSecs", 0.7}});
    prizePoolLabel = TickupHelper::fish(_view, "prizePoolLabel");
    totalPlayersLabel = as<ITextField>(_view->fishSmartTextField("totalPlayersLabel"));
    timeRemainingLabel = as<ITextField>(_view->fishSmartTextField("timeRemainingLabel"));
    // Index -1 is the user's own row, and 0 to 19 are the ranks. Missing clips are skipped, so an
    // entry's position in the list can differ from its playerIndex.
    for (int index = -1; index < 20; ++index)
        if (auto clip = _view->fishRaraClip(index == -1 ? "player_appUser" : Text("player_") + index))
            playerEntries->push(make<AceTournamentPlayerEntryView>(clip, index, this));
}

Ref<DisplayObject> AceTournamentDataView::view() { return _mainSprite ? _mainSprite : _view; }

Ref<RaraPak> AceTournamentDataView::roomPak() const
{
    return tournamentData ? RaraPakLibrary::getLibrary(tournamentData->roomPakUrl) : nullptr;
}

Ref<AceTournamentPlayerEntryView> AceTournamentDataView::previousEntryOf(double userId) const
{
    auto player = _prevTournamentData ? _prevTournamentData->getPlayer(userId) : nullptr;
    if (!player)
        return nullptr;
    // The position in the previous list serves as the playerIndex to look for. A player at
    // position 25 had no row, so the result is null.
    int index = _prevTournamentData->players->indexOf(player);
    return firstIn(playerEntries, [&](auto& entry) { return entry.playerIndex == index; });
}

void AceTournamentDataView::updateView()
{
    auto data = model()->tournamentData();
    // Must come before the rows are updated, because they read prevTournamentData.
    _prevTournamentData = std::exchange(tournamentData, data);
    auto players = presentIn(data->players);
    for (auto entry : playerEntries) {
        if (entry->isOnlyAppUserEntry())
            entry->updateView(data->getAppUser());
        else
            entry->updateView(entry->playerIndex < int(players.size()) ? players[size_t(entry->playerIndex)] : nullptr);
    }

    bool isPending = data->tournamentStatus() == AceTournamentStatus::Pending;
    // Before the start there is no countdown, and the label shows the length of the tournament
    // instead. setEndTime(-1) can empty the label, so that text has to be set after it.
    setEndTime(isPending ? -1 : data->endTime);
    if (isPending && timeRemainingLabel)
        TimeSpan::fromDates(data->startTime, data->endTime)->formatTextField(timeRemainingLabel);
    if (totalPlayersLabel)
        NumberFormatUtils::updateFormattedNumber(totalPlayersLabel, data->playersCount);
    setPrizePool(data->prizePool);
}

void AceTournamentDataView::clearView()
{
    _prevTournamentData = nullptr;
    // The next updateView will take this data as the previous data.
    tournamentData = model()->tournamentData();
    setEndTime(-1);
    for (auto entry : playerEntries)
        entry->clearView();
    if (totalPlayersLabel)
        totalPlayersLabel->setText("");
    setPrizePool(NaN);
}

// A value that arrives while the label is counting is skipped here. When the count ends, the
// callback compares the label with the latest data: if 180 arrives during the count to 150, a
// second count to 180 follows.
void AceTournamentDataView::setPrizePool(double prizePool)
{
    if (!prizePoolLabel || prizePoolLabel->value() == prizePool)
        return;
    // The negated test is also true for NaN, so an empty label gets its first value without
    // counting.
    if (!(prizePoolLabel->value() > 0) || std::isnan(prizePool))
        prizePoolLabel->clearAndSetValue(prizePool);
    else if (!prizePoolLabel->isTickupRunning())
        prizePoolLabel->tickup(prizePool, 0.5, {this, [this] { setPrizePool(tournamentData->prizePool); }});
}

void AceTournamentDataView::setEndTime(double time)
{
    // An unchanged time leaves the running timer alone, so updates don't restart it.
    if (std::exchange(endTime, time) == time || !timeRemainingLabel)
        return;
    countdownTimer = DestroyUtils::destroy(countdownTimer);
    if (time <= 0)
        return timeRemainingLabel->setText("");
    countdownTimer = make<CountdownTimer>(timeRemainingLabel.object(), time, false);
    countdownTimer->tickSignal()->add(
        this, [](double left) { AceTournamentSounds::instance()->playCountdown("TournamentLastSecs_", left); });
    countdownTimer->start();
}

void AceTournamentDataView::destroy()
{
    countdownTimer = DestroyUtils::destroy(countdownTimer);
    DestroyUtils::destroyAll(playerEntries);
    prizePoolLabel = DestroyUtils::destroy(prizePoolLabel);
}

// ---- The feed ----

static constexpr int kNewsMs = 8000;

// A null clip gives an empty list of lines, so add() cuts the news to zero items and nothing is
// drawn.
AceTournamentFeedView::AceTournamentFeedView(Ref<RaraClip> clip)
    : bigWinScaleOrder(WinScale::Big->order()),
      _lines(clip ? clip->fishClipsByIndex("entry_") : make<List<Ref<RaraClip>>>())
{
    draw();
}

void AceTournamentFeedView::add(Text label, Ref<AceTournamentPlayerData> player)
{
    _news.insert(_news.begin(), {label, Text(player->firstName.orEmpty()), CoreUtils::getTimer2()});
    // With three lines, a fourth item pushes out the oldest, which is last.
    _news.resize(std::min(_news.size(), size_t(_lines->size())));
    draw();
}

// The view has no timer of its own, so old news stays until this is called. An item added at
// 10,000 ms is due for removal at 18,000 ms.
void AceTournamentFeedView::expire()
{
    if (std::erase_if(_news, [](auto& news) { return GuiUtils::getTimeLeftUntil(news.time, kNewsMs) <= 0; }))
        draw();
}

void AceTournamentFeedView::clearView()
{
    _news.clear();
    draw();
}

void AceTournamentFeedView::draw()
{
    for (int i = 0; i < _lines->size(); ++i) {
        _lines[i]->setVisible(i < int(_news.size()));
        if (i >= int(_news.size()))
            continue;
        _lines[i]->gotoAndStop(_news[size_t(i)].label);
        ContainerUtils::updateSmartTextFieldWithSingleParam(_lines[i], "messageLabel", _news[size_t(i)].playerName);
    }
}
