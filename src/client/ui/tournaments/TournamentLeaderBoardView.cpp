/*
 * Shows the standings as a scrolling list in which each player has an entry, but only rows in or
 * near the visible part have a clip. The method update matches the entries to the players by
 * index, then sets the content's height and position. It doesn't create clips itself: the scroll
 * pane's contentLocationChanged leads to refreshVisibleRows, which adds and removes them. Entries
 * keep their player while hidden, so they can be drawn again when they come near.
 */
#include "ui/tournaments/TournamentLeaderBoardView.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/scrollpane/ScrollAxis.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeSpan.h"
#include "data/tournaments/TournamentData.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/ui/RaraClip.h"
#include "ui/contests/ContestRows.h"
#include "ui/tournaments/TournamentLeaderBoardPopup.h"

// ---- A row ----

TournamentLeaderBoardEntryView::TournamentLeaderBoardEntryView(Text source, Ref<ProfilePicturesCache> pictures)
    : _source(source), _pictures(pictures)
{
}

// Has to come before onEntryIsVisible, because draw needs the player. A hidden row just stores the
// values.
void TournamentLeaderBoardEntryView::updateItem(Ref<TournamentPlayer> player, bool tournamentOver)
{
    _player = player;
    _isTournamentOver = tournamentOver;
    if (_row)
        draw();
}

bool TournamentLeaderBoardEntryView::onEntryIsVisible()
{
    if (_row)
        return false;
    _row = make<ContestRowView>(GuiUtils::createClip("com.orvanta.tournaments.TournamentLeaderBoardEntry"), _pictures);
    draw();
    return true;
}

void TournamentLeaderBoardEntryView::onEntryIsHidden()
{
    // The clip is taken out first, as component() returns null once _row is gone.
    GuiUtils::removeFromParent(component());
    _row = DestroyUtils::destroy(_row);
}

Ref<RaraClip> TournamentLeaderBoardEntryView::component() const { return _row ? _row->mainClip() : nullptr; }

void TournamentLeaderBoardEntryView::draw()
{
    auto standing = Standing::of(*_player);
    // Until the end, the larger amount is shown: 200 and 500 give 500. Afterwards the standing
    // keeps its own amount.
    if (!_isTournamentOver)
        standing.winAmount = std::max(_player->winAmount, _player->fullTournamentWinAmount);
    // Entries belong to places, not players, so a change in rank can bring another user into this
    // row. The former score is passed on only for the same user, otherwise NaN.
    _row->show(standing, _row->userId() == standing.userId ? _row->score() : NaN);
    ContainerUtils::updateSmartTextField(component(), "spinsLeftLabel",
        _isTournamentOver || _player->spinsLeft == 0 ? "-" : Text::of(_player->spinsLeft));
}

// ---- The list ----

static constexpr int kNearRows = 10;

TournamentLeaderBoardView::TournamentLeaderBoardView(Ref<Container> container, Text source)
    : _source(source), _list(make<Container>()), _pictures(make<ProfilePicturesCache>(100, "TournamentLeaderBoard"))
{
    // The clip from the art only gives the size and place of the list. It is hidden, and the pane
    // goes right above it.
    auto bounds = ContainerUtils::fish(container, "swipeListBounds");
    bounds->setVisible(false);
    _scrollPane = make<ScrollPane>(_list, Rectangle{0, 0, bounds->width(), bounds->height()}, ScrollAxis::Y);
    _scrollPane->setContentHeightOrWidth(0);
    GuiUtils::setLocation(_scrollPane->component(), GuiUtils::location(bounds));
    GuiUtils::addChildAbove(bounds, _scrollPane->component());
    _scrollPane->contentLocationChanged()->add(this, &TournamentLeaderBoardView::refreshVisibleRows);

    auto bar = ContainerUtils::fishClip(container, "scrollBar");
    // On mobile the bar is removed and _scrollBar stays null. Elsewhere the bar moves the list,
    // and moving it with the mouse is disabled.
    if (Platform::current->isMobile()) {
        GuiUtils::removeFromParent(bar);
        return;
    }
    _scrollPane->setDisableMouseMovement(true);
    _scrollBar = make<ScrollBar>(bar, ScrollAxis::Y);
    _scrollBar->setScrollPane(_scrollPane);
    _scrollBar->init();
}

void TournamentLeaderBoardView::update(Ref<TournamentData> data)
{
    const double height = TournamentLeaderBoardEntryView::getHeight();
    // Has to be read before the loop adds entries, as it tells the first filling from later
    // updates.
    bool wasEmpty = _entries->isEmpty(), isOver = data->isOver();
    auto players = presentIn(data->players);
    int count = int(players.size()), own = -1;

    for (int i = 0; i < count; ++i) {
        // Existing entries are reused, and a new one is made only past the end. Its position
        // depends on its index alone: entry 3 lies at 3 * 84 = 252.
        if (i == _entries->size()) {
            _entries->push(make<TournamentLeaderBoardEntryView>(_source, _pictures));
            _entries[i]->position = i * height;
        }
        _entries[i]->updateItem(players[size_t(i)], isOver);
        if (players[size_t(i)] == data->appUser())
            own = i;
    }
    // When players have dropped out, the surplus entries at the end go, together with their clips.
    while (_entries->size() > count)
        _entries->pop()->destroy();

    _scrollPane->setContentHeightOrWidth(count * height);
    // At the end of the tournament, the list begins with the winner.
    bool centres = wasEmpty && own >= 0 && _source != TournamentLeaderBoardPopup::TOURNAMENT_ENDED;
    // The position is negative when scrolled down. With a view of 420 and own = 9, it is 210 - 9.5
    // * 84 = -588, which puts the middle of the player's row at 210, halfway down.
    _scrollPane->changeContentPosition(
        centres ? _scrollPane->viewPortSize() / 2 - (own + 0.5) * height : _scrollPane->contentPos());
}

void TournamentLeaderBoardView::refreshVisibleRows()
{
    const double height = TournamentLeaderBoardEntryView::getHeight();
    double top = -_scrollPane->contentPos(), bottom = top + _scrollPane->viewPortSize();
    // For a position of -1680 and a view of 420, top is 1680 and bottom 2100. That gives from = 20
    // - 11 = 9 and to = 25 + 11 = 36, limited to the rows that exist.
    int from = std::max(toInt32(std::ceil(top / height)) - kNearRows - 1, 0);
    int to = std::min(toInt32(std::floor(bottom / height)) + kNearRows + 1, _entries->size());

    // Limited to the current size, as update may have shortened the list since the last range was
    // stored.
    for (int i = _nearFrom; i < std::min(_nearTo, _entries->size()); ++i)
        if (i < from || i >= to)
            _entries[i]->onEntryIsHidden();
    // Rows that already have a clip return false and stay where they are.
    for (int i = from; i < to; ++i)
        if (auto entry = _entries[i]; entry->onEntryIsVisible())
            GuiUtils::addChildAtLocation(_list, entry->component(), {0, entry->position});
    _nearFrom = from;
    _nearTo = to;
}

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
