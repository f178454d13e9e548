/*
 * Shows the standings of a tournament, keeps them up to date, and leads on to the result when it
 * has ended. The popup gives its tournament id to TournamentLeaderBoardPm, and each arrival of
 * data refills the list and may open the greeting or the result. The list keeps an entry for each
 * player, but creates clips only for rows near the visible area. The model is shared, so _current
 * marks the popup that may use it, and a timer refreshes the remaining time between arrivals.
 */
#include "GameClock.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/scrollpane/ScrollAxis.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/tasks/MethodTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/TimeoutHelper.h"
#include "data/tournaments/TournamentData.h"
#include "pm/ProfilePicturesCache.h"
#include "pm/TournamentLeaderBoardPm.h"
#include "pm/TournamentPm.h"
#include "pm/TournamentTrackingPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/contests/ContestRows.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/tournaments/TournamentEndedPopup.h"
#include "ui/tournaments/TournamentLeaderBoardPopup.h"
#include "ui/tournaments/TournamentLeaderBoardView.h"
#include "v00/ui/slot/tournaments/TournamentSounds.h"

// ---- A row ----

TournamentLeaderBoardEntryView::TournamentLeaderBoardEntryView(Text source, Ref<ProfilePicturesCache> pictures)
    : _source(source), _pictures(pictures)
{
}

// The data is stored even while the entry has no clip. onEntryIsVisible() draws it later.
void TournamentLeaderBoardEntryView::updateItem(Ref<TournamentPlayer> player, bool tournamentOver)
{
    _player = player;
    _isTournamentOver = tournamentOver;
    if (_row)
        draw();
}

// Returns true only if a clip was created just now. The caller must then add it to the list, and
// must not add it again on later calls.
bool TournamentLeaderBoardEntryView::onEntryIsVisible()
{
    if (_row)
        return false;
    _row = make<ContestRowView>(GuiUtils::createClip("com.orvanta.tournaments.TournamentLeaderBoardEntry"), _pictures);
    draw();
    return true;
}

// The clip is detached first, because component() returns null once the row is gone.
void TournamentLeaderBoardEntryView::onEntryIsHidden()
{
    GuiUtils::removeFromParent(component());
    _row = DestroyUtils::destroy(_row);
}

Ref<RaraClip> TournamentLeaderBoardEntryView::component() const { return _row ? _row->mainClip() : nullptr; }

void TournamentLeaderBoardEntryView::draw()
{
    auto standing = Standing::of(*_player);
    // While the tournament runs, the larger amount is shown: 200 and 500 give 500. After the end
    // only the amount from the standing counts.
    if (!_isTournamentOver)
        standing.winAmount = std::max(_player->winAmount, _player->fullTournamentWinAmount);
    // The old score is passed on only if the row still shows the same player. After a change of
    // rank the row may belong to someone else, whose score must not start from the previous
    // player's number.
    _row->show(standing, _row->userId() == standing.userId ? _row->score() : NaN);
    ContainerUtils::updateSmartTextField(component(), "spinsLeftLabel",
        _isTournamentOver || _player->spinsLeft == 0 ? "-" : Text::of(_player->spinsLeft));
}

// ---- The list ----

static constexpr int kNearRows = 10;

TournamentLeaderBoardView::TournamentLeaderBoardView(Ref<Container> container, Text source)
    : _source(source), _list(make<Container>()), _pictures(make<ProfilePicturesCache>(100, "TournamentLeaderBoard"))
{
    // The clip in the art only marks the place and size of the list, so it is hidden and the
    // scroll pane takes its position.
    auto bounds = ContainerUtils::fish(container, "swipeListBounds");
    bounds->setVisible(false);
    _scrollPane = make<ScrollPane>(_list, Rectangle{0, 0, bounds->width(), bounds->height()}, ScrollAxis::Y);
    _scrollPane->setContentHeightOrWidth(0);
    GuiUtils::setLocation(_scrollPane->component(), GuiUtils::location(bounds));
    GuiUtils::addChildAbove(bounds, _scrollPane->component());
    _scrollPane->contentLocationChanged()->add({this, &TournamentLeaderBoardView::refreshVisibleRows});

    auto bar = ContainerUtils::fishClip(container, "scrollBar");
    // Mobile devices have no scroll bar, and _scrollBar stays null. Elsewhere the bar takes the
    // place of dragging with the mouse.
    if (Platform::current->isMobile()) {
        GuiUtils::removeFromParent(bar);
        return;
    }
    _scrollPane->setDisableMouseMovement(true);
    _scrollBar = make<ScrollBar>(bar, ScrollAxis::Y);
    _scrollBar->setScrollPane(_scrollPane);
    _scrollBar->init();
}

// Entries are reused by index, so a change of rank gives an entry another player and leaves its
// position alone. Missing entries are added at the end, and surplus ones are removed from there.
void TournamentLeaderBoardView::update(Ref<TournamentData> data)
{
    const double height = TournamentLeaderBoardEntryView::getHeight();
    bool wasEmpty = _entries->isEmpty(), isOver = data->isOver();
    auto players = presentIn(data->players);
    int count = int(players.size()), own = -1;

    for (int i = 0; i < count; ++i) {
        if (i == _entries->size()) {
            _entries->push(make<TournamentLeaderBoardEntryView>(_source, _pictures));
            _entries[i]->position = i * height;
        }
        _entries[i]->updateItem(players[size_t(i)], isOver);
        if (players[size_t(i)] == data->appUser())
            own = i;
    }
    while (_entries->size() > count)
        _entries->pop()->destroy();

    _scrollPane->setContentHeightOrWidth(count * height);
    // Only the first filling centres the player's own row; later ones keep the scroll position.
    // With a view of 400, rows of 40 and own = 20, the content goes to 200 - 20.5 * 40 = -620. The
    // row then covers 180 to 220, around the middle.
    bool centres = wasEmpty && own >= 0;
    _scrollPane->changeContentPosition(
        centres ? _scrollPane->viewPortSize() / 2 - (own + 0.5) * height : _scrollPane->contentPos());
}

// Keeps clips for the visible rows and about ten more on either side. With a content position of
// -620, a view of 400 and rows of 40, the visible part runs from 620 to 1020. This gives from = 16
// - 11 = 5 and to = 25 + 11 = 36, so rows 5 to 35 have clips. `to` is exclusive and is limited by
// the number of entries.
void TournamentLeaderBoardView::refreshVisibleRows()
{
    const double height = TournamentLeaderBoardEntryView::getHeight();
    double top = -_scrollPane->contentPos(), bottom = top + _scrollPane->viewPortSize();
    int from = std::max(toInt32(std::ceil(top / height)) - kNearRows - 1, 0);
    int to = std::min(toInt32(std::floor(bottom / height)) + kNearRows + 1, _entries->size());

    // Only the previous range can contain clips to remove. Its end is limited again, because
    // update() may have shortened the list since then.
    for (int i = _nearFrom; i < std::min(_nearTo, _entries->size()); ++i)
        if (i < from || i >= to)
            _entries[i]->onEntryIsHidden();
    for (int i = from; i < to; ++i)
        if (auto entry = _entries[i]; entry->onEntryIsVisible())
            GuiUtils::addChildAtLocation(_list, entry->component(), {0, entry->position});
    _nearFrom = from;
    _nearTo = to;
}

// The bar goes before the pane it controls, and the rows go before the picture cache they were
// given.
void TournamentLeaderBoardView::destroy()
{
    _scrollBar = DestroyUtils::destroy(_scrollBar);
    _scrollPane = DestroyUtils::destroy(_scrollPane);
    for (auto entry : _entries)
        entry->destroy();
    _entries->clear();
    GuiUtils::removeAllAndFromParent(_list);
    _pictures->destroy();
}

// ---- The greeting ----

TournamentCompletedPopup::TournamentCompletedPopup(bool completed) : _completed(completed)
{
    // They are those of the standings behind it.
    _isDisposingRaraPakMedia = false;
}

void TournamentCompletedPopup::showImpl()
{
    initOnTournamentFeature(LazyFeature::TournamentLeaderboardPopup, {this, &TournamentCompletedPopup::init});
}

void TournamentCompletedPopup::init()
{
    createPopup(_completed ? "com.orvanta.tournaments.TournamentCompletedPopup"
                           : "com.orvanta.tournaments.TournamentExpiredPopup");
    closeOn("closeButton");
    _closeTimeoutId = TimeoutHelper::invokeLater({this, [this] { closeThen(nullptr); }}, CLOSE_POPUP_TIMEOUT);
}

void TournamentCompletedPopup::popupShown() { TournamentSounds::instance()->UserCompletedTournament->play(); }
// Keeps the timer from firing after the popup has begun to close.
void TournamentCompletedPopup::beforeClosePopup() { TimeoutHelper::clearTimeoutById(_closeTimeoutId); }

// ---- The popup ----

TournamentLeaderBoardPopup::TournamentLeaderBoardPopup(
    double tournamentId, Ref<TournamentType> tournamentType, Text source)
    : _tournamentId(tournamentId), _tournamentType(tournamentType), _source(source)
{
}

void TournamentLeaderBoardPopup::showImpl()
{
    initOnTournamentFeature(LazyFeature::TournamentLeaderboardPopup, {this, &TournamentLeaderBoardPopup::init});
}

void TournamentLeaderBoardPopup::init()
{
    createPopup("com.orvanta.tournaments.TournamentLeaderBoardPopup");
    own(_view = make<TournamentLeaderBoardView>(popup, _source));
    initButtons();

    // The last spin can end while the player looks at the standings.
    auto model = TournamentLeaderBoardPm::instance;
    // There is one model for the standings, so only one such popup may be open. _current is
    // replaced before the old popup closes; its popupHidden() then sees that it is no longer the
    // current one and leaves the model alone.
    if (auto other = std::exchange(_current, this); other && other->popup && other->popup->stage())
        other->closeThen(nullptr);
    // Removes the data of the previous tournament before the new id is set. The listener is
    // connected before that too, so that it can't miss the first data. _view must exist by then,
    // because the listener fills it.
    model->clear();
    model->tournamentDataArrived()->add({this, &TournamentLeaderBoardPopup::onTournamentDataArrived});
    model->setTournamentId(_tournamentId);

    ContainerUtils::updateSmartTextField(popup, "timeRemainingLabel", "");
    GameTimer::instance()->application()->add({this, &TournamentLeaderBoardPopup::onTimerTick});
}

// The source selects the frame and its buttons. During a tournament and in the lobby there is just
// one button, which closes the popup. After the end, the frame also depends on the type, and a
// missing type counts as Scheduled, which has no button to play again.
void TournamentLeaderBoardPopup::initButtons()
{
    auto panel = popup->fishRaraClip("buttonsPanel");
    if (_source == DURING_TOURNAMENT || _source == LOBBY) {
        panel->gotoAndStop("#" + _source);
        return closeOn(_source == LOBBY ? "closePopupButton" : "backToGameButton");
    }
    if (_source != TOURNAMENT_ENDED)
        throw Error("Unknown Source: " + _source);

    Ref<TournamentType> type = _tournamentType ? _tournamentType : TournamentType::Scheduled.ref();
    panel->gotoAndStop("#" + _source + "_" + type->name());
    onFirstClick("backToLobbyButton", {this, &TournamentLeaderBoardPopup::onBackToLobbyClicked});
    if (type == TournamentType::SitAndGo)
        onFirstClick("playAgainButton", {this, &TournamentLeaderBoardPopup::onPlayAgainClicked});
}

void TournamentLeaderBoardPopup::onBackToLobbyClicked()
{
    closeThen(nullptr);
    BackToLobbyHelper::goBackWithDefaultTask();
}

// The offer is opened by a task that is handed to the way back, because the player is still in the
// room at this point. TournamentEndedPopup uses this method too.
void TournamentLeaderBoardPopup::playAgainFromRoom(double definitionId)
{
    BackToLobbyHelper::goBackWithTask_StayInLobby(
        MethodTask::create({TournamentPm::instance, &TournamentPm::showTournamentJoinPopup}, arrayOf(definitionId)));
}

void TournamentLeaderBoardPopup::onPlayAgainClicked()
{
    // Read before closing, because popupHidden() clears the model. Without data the definition is
    // unknown, and the button only leads to the lobby.
    auto data = TournamentLeaderBoardPm::instance->getTournamentData();
    if (!data)
        return onBackToLobbyClicked();
    playAgainFromRoom(data->definitionId);
    closeThen(nullptr);
}

// Runs on each arrival of data, so the flags and pointers below keep the greeting and the result
// from opening twice. The tick is called directly, so that the labels don't wait for the timer.
void TournamentLeaderBoardPopup::onTournamentDataArrived()
{
    auto data = TournamentLeaderBoardPm::instance->getTournamentData();
    if (!data || isClosing())
        return;
    GuiUtils::removeAllAndFromParent(popup->fishRaraClip("loadingIndicator"));
    _view->update(data);
    onTimerTick();

    if (_source == TOURNAMENT_ENDED && !_wasCompletedPopupShown)
        greet(data);
    // While the greeting is open the result is held back, and a later arrival of data opens it.
    if (data->ended && !data->acked && !_endedPopup && !_completedPopup)
        showResult(data);
}

void TournamentLeaderBoardPopup::greet(Ref<TournamentData> data)
{
    _wasCompletedPopupShown = true;
    // If time is left, the player must have finished early, which counts as completed. With an
    // expiry at 12:00, the value is true at 11:58 and false at 12:01.
    _completedPopup = make<TournamentCompletedPopup>(data->expiryTime >= GameClock::instance->nowTime());
    _completedPopup->getCompleteSignal()->addOnce({this, [this] { _completedPopup = nullptr; }});
    _completedPopup->show();
}

void TournamentLeaderBoardPopup::showResult(Ref<TournamentData> data)
{
    TournamentTrackingPm::instance->markTournamentHasShown(data->id);
    // _endedPopup is not reset when the result closes, so these standings show it only once. If
    // the player wants to play again, the standings close along with it.
    auto result = _endedPopup = make<TournamentEndedPopup>(data, _source);
    auto onClosed = [this, result] {
        if (result->playAgainRequested())
            closeThen(nullptr);
    };
    result->getCompleteSignal()->addOnce({this, onClosed});
    result->show();
}

void TournamentLeaderBoardPopup::onTimerTick()
{
    // The model may already hold the data of a newer popup, which must not appear in this one.
    auto data = _current == this ? TournamentLeaderBoardPm::instance->getTournamentData() : nullptr;
    if (!data)
        return;
    // An ended tournament shows dashes, as does one for which no remaining time can be formatted.
    Text timeLeft = data->ended ? nullptr : TimeSpan::formatTimeLeftUntilDate(data->expiryTime);
    ContainerUtils::updateSmartTextField(popup, "timeRemainingLabel", timeLeft ? timeLeft : "--:--:--");

    bool isOver = data->isOver();
    const char* whileRunning = data->tournamentType == TournamentType::SitAndGo ? "#MaxPrizes" : "#CurrentPrizes";
    if (auto header = popup->fishRaraClip("prizesHeader"))
        header->gotoAndStopIfExists(isOver ? "#Prizes" : whileRunning);
    auto explanation = popup->fishRaraClip("explainPanel");
    explanation->setVisible(!isOver);
    if (data->tournamentType)
        explanation->gotoAndStopIfExists("#" + data->tournamentType->name());
}

// The timer is disconnected first, since its handler uses `popup`. The model is cleared only by
// the popup that still owns it, and may itself be gone already.
void TournamentLeaderBoardPopup::popupHidden()
{
    GameTimer::instance()->application()->remove({this, &TournamentLeaderBoardPopup::onTimerTick});
    if (_current == this) {
        _current = nullptr;
        if (auto model = TournamentLeaderBoardPm::instance)
            model->clear();
    }
    _view = nullptr;
    _endedPopup = nullptr;
    ContestPopup::popupHidden();
}
