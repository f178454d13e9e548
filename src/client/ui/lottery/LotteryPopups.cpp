/*
 * Plays a raffle ball by ball, shows its outcome, and presents a running game with its winners and
 * the player's tickets. A raffle view needs init() first; start() then leads through timed draws
 * to showOutcome(), which the skip button and LotteryGameCompletedPopup call directly. Collecting
 * dispatches the view's completed signal. The view of a running game takes its data from LotteryPm
 * and its time from its owner's calls to tick().
 */
#include "ui/lottery/LotteryPopups.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lottery/LotteryGame.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/KeyedCollection.h"
#include "pm/LotteryPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lottery/LotteryCountdownTimer.h"

constexpr int kDrawMs = 1100;

// ---- The raffle ----

static std::vector<Ref<RaffleNumberDrawAction>> drawsOf(const LotteryGame& game)
{
    return presentIn(game.result ? game.result->drawActions : nullptr);
}

void LotteryRaffleView::init(Ref<RaraClip> clip)
{
    bind(clip ? clip : createClip(_game->rafflePakUrl, "com.orvanta.lottery.RaffleView"));
    _rows = TicketMatchEntry::createTable(view(), _game);
    // The result is already known, and createTable has written the wins into the rows. They are
    // reset so that the table doesn't reveal the outcome before the draws.
    for (auto row : _rows) {
        row->showWin(0);
        row->showTickets(0);
    }
    write("ticketCountLabel", _game->playerTicketCount);
    for (auto* name : {"won", "lost", "collectButton"})
        show(name, false);
    onClick("skipButton", {this, &LotteryRaffleView::showOutcome});
    onClick("collectButton", {this, &LotteryRaffleView::collect});
}

void LotteryRaffleView::start()
{
    _isSilencing = true;
    GameSoundMixer::instance()->requestPause(GameSoundMixerSource::LotteryRaffleView);
    drawNext();
}

void LotteryRaffleView::drawNext()
{
    // A timeout for the next draw may still be pending after the player has skipped the raffle.
    if (_isOver)
        return;
    if (_drawn >= int(drawsOf(*_game).size()))
        return showOutcome();
    showDraws(_drawn + 1);
    TimeoutHelper::invokeLater({this, &LotteryRaffleView::drawNext}, kDrawMs);
}

void LotteryRaffleView::showDraws(int count)
{
    auto draws = drawsOf(*_game);
    // Continues after the last ball shown, so no ball is drawn twice. If 5 of 20 balls are out
    // when the player skips, showDraws(20) adds balls 5 to 19 at once. Each draw overwrites the
    // ticket counts, and the rows end up with those of the last one.
    for (; _drawn < count; ++_drawn) {
        auto& draw = draws[size_t(_drawn)];
        if (auto ball = part(Text("ball") + _drawn))
            ball->gotoAndPlayIfExists("#Drawn");
        write(Text("ball") + _drawn + ".numberLabel", draw->drawnNumber);
        for (auto row : _rows)
            row->showTickets(draw->getTicketsForMatchCount(row->matchCount));
    }
}

void LotteryRaffleView::showOutcome()
{
    if (std::exchange(_isOver, true))
        return;
    showDraws(int(drawsOf(*_game).size()));
    double win = _game->result ? _game->result->totalWin() : 0;
    // A win above 0 implies that there is a result, so the result is read only in that case.
    for (auto row : _rows)
        row->showWin(win > 0 ? _game->result->getWinAmountPerMatch(row->matchCount) : 0);
    show("skipButton", false);
    show(win > 0 ? "won" : "lost", true);
    write("won.winLabel", win);
    if (auto won = part("won"); won && win > 0)
        won->gotoAndPlayIfExists("#Show");
    stopAt("collectButton.caption", win > 0 ? "#Collect" : "#Close");
    show("collectButton", true);
    // A clip without this button gives the player nothing to click, so the view collects by itself
    // after 1.1 seconds.
    if (!part("collectButton"))
        TimeoutHelper::invokeLater({this, &LotteryRaffleView::collect}, kDrawMs);
}

void LotteryRaffleView::collect()
{
    // Further clicks must not launch the coins or dispatch the signal again.
    if (std::exchange(_isCollected, true))
        return;
    if (auto source = part("won"); source && source->visible())
        CoinsLauncherHelper::moveCoinsToTopBar(source);
    completed->dispatch();
}

void LotteryRaffleView::destroy()
{
    // Only start() requests the pause. A view that just shows the outcome has none to end.
    if (std::exchange(_isSilencing, false))
        GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::LotteryRaffleView);
    ClipView::destroy();
}

LotteryGameCompletedPopup::LotteryGameCompletedPopup(Ref<LotteryGame> game)
    : CustomizedPopup(game->gameCompletedPopupPakUrl, "com.orvanta.lottery.GameCompletedPopup"), _game(game)
{
    auto outcome = make<LotteryRaffleView>(game);
    outcome->completed->addOnce(this, [this] { closePopup(); });
    // The clip isn't available before postInit calls back. The captured reference keeps the view
    // alive until then.
    postInit({this, [this, outcome] {
                  outcome->init(popup);
                  outcome->showOutcome();
              }});
}

void LotteryGameCompletedPopup::dispatchComplete()
{
    // The claim is made before the completion is passed on, and so before a sequence moves on to
    // its next game.
    if (LotteryPm::instance)
        LotteryPm::instance->claimLotteryGame(_game->gameId);
    CustomizedPopup::dispatchComplete();
}

// ---- A running game ----

LotteryMainView::LotteryMainView(Ref<RaraClip> clip, Ref<LotteryGame> game)
    : _game(game), _panel(make<LotteryCountdownTimerPanel>(clip)), _ticketRows(clip->fishClipsByIndex("ticket")->size())
{
    bind(clip, LotteryPm::instance->gameUpdated());
    // With 8 rows and an offset of 8, this loads from 0 and the next button from 16. loadTickets
    // disables each button where its page would be out of range.
    onClick("previousButton", {this, [this] { loadTickets(_offset - _ticketRows); }});
    onClick("nextButton", {this, [this] { loadTickets(_offset + _ticketRows); }});
    onClick("getTicketsButton", {this, [this] { make<DynamicAssetPopup>(_game->ticketProductOffer)->show(); }});
    onClick("rulesButton",
        {this, [this] {
             make<CustomizedPopup>(_game->infoPopupPakUrl, "com.orvanta.lottery.InfoPopup")->closeButton()->show();
         }});
}

void LotteryMainView::refresh()
{
    // LotteryPm may hold a newer object for the same game. If it no longer lists the game, the
    // last known one stays in use.
    if (auto held = firstWith(LotteryPm::instance->games(), &LotteryGame::gameId, _game->gameId))
        _game = held;
    _panel->onGameUpdated(_game);
    _panel->onTimerTick();
    auto winners = presentIn(_game->previousGameWinners);
    // The clip determines the number of places: the loop ends at the first missing "winner" part,
    // and places without a winner are hidden.
    for (size_t place = 0; auto row = part(Text("winner") + int(place)); ++place) {
        row->setVisible(place < winners.size());
        if (!row->visible())
            continue;
        write(row->name() + ".nameLabel", Text::of(winners[place]->rank) + ". " + winners[place]->firstName);
        write(row->name() + ".winLabel", winners[place]->winAmount);
    }
    show("getTicketsButton", bool(_game->ticketProductOffer));
    show("rulesButton", isNotBlank(_game->infoPopupPakUrl));
    show("noTickets", _game->playerTicketCount <= 0);
    // Reloads only if the ticket count has changed. Otherwise each update would take the player
    // back to the first page.
    if (std::exchange(_knownTicketCount, _game->playerTicketCount) != _game->playerTicketCount)
        loadTickets(0);
}

bool LotteryMainView::tick()
{
    _panel->onTimerTick();
    return _game->isRunning();
}

void LotteryMainView::loadTickets(int offset)
{
    _offset = offset;
    // Empties the rows first, so that the old page isn't shown while the new one loads, or if
    // there are no tickets.
    showTickets(nullptr);
    enable("previousButton", offset > 0);
    // With 20 tickets and 8 rows, the button is enabled at offsets 0 and 8, and disabled at 16, as
    // 24 isn't below 20.
    enable("nextButton", offset + _ticketRows < _game->playerTicketCount);
    if (_game->playerTicketCount <= 0 || _ticketRows == 0)
        return;
    LotteryPm::instance->getTickets(
        _game->gameId, offset, _ticketRows, {this, [this, offset](Ref<LotteryTicketsDataResponse> page) {
                                                 // The player may have moved on to another page in
                                                 // the meantime; the answer for the earlier one is
                                                 // then dropped.
                                                 if (offset == _offset)
                                                     showTickets(page);
                                             }});
}

void LotteryMainView::showTickets(Ref<LotteryTicketsDataResponse> page)
{
    auto tickets = presentIn(page ? page->tickets : nullptr);
    for (int place = 0; place < _ticketRows; ++place) {
        auto numbers = place < int(tickets.size()) ? tickets[size_t(place)]->numbers : nullptr;
        show(Text("ticket") + place, bool(numbers));
        Text line = "";
        for (auto number : valuesIn(numbers))
            line += (line ? "  " : "") + number.toText();
        write(Text("ticket") + place + ".numbersLabel", line);
    }
}
