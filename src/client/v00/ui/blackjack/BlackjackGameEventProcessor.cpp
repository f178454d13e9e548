/*
 * Turns a snapshot into a queue of steps that first bring the table up to the state of the game
 * and then, if the game is completed, play its end. The steps share _game, which the first queued
 * step sets, and ask the views of the stage for the next thing to show. Those that take time
 * return it in milliseconds, and a repeated step returns kNothingLeft when it finds no more to do.
 * restoreState() calls the first of these steps directly instead of queuing them. Changes of the
 * bet panel and the insurance offer lead to updateControls() between snapshots too.
 */
#include "v00/ui/blackjack/BlackjackGameEventProcessor.h"

#include "common/utils/ListSearch.h"
#include "data/blackjack/BlackjackResponses.h"
#include "v00/ui/blackjack/BlackjackControls.h"
#include "v00/ui/blackjack/BlackjackGameProperties.h"
#include "v00/ui/blackjack/BlackjackMainStage.h"
#include "v00/ui/blackjack/BlackjackSounds.h"
#include "v00/ui/blackjack/BlackjackViews.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"
#include "v00/ui/table/ChipStack.h"
#include "v00/ui/table/TableSeatView.h"

using Self = BlackjackGameEventProcessor;

// A negative setting counts as 0, so the result can be used as a waiting time.
static int millis(const char* key, int otherwise)
{
    return std::max(toInt32(BlackjackGameProperties::getValue(key, otherwise).toNumber()), 0);
}

static bool areCardsOut(const BlackjackGameData& game)
{
    return game.gameStatus && game.gameStatus->wereCardsGiveToPlayers();
}

// Counts in units of the bet: with a bet of 100, insurance, one doubled hand and one plain hand,
// that is 0.5 + 2 + 1 = 3.5 units, or 350.
static double stakeOf(const BlackjackGamePlayerData& player)
{
    double bets = player.insuranceRequested ? 0.5 : 0;
    for (auto& hand : {player.hand1, player.hand2})
        bets += !hand ? 0 : hand->wasDoubled ? 2 : 1;
    return bets * player.betAmount;
}

BlackjackGameEventProcessor::BlackjackGameEventProcessor(Ref<IBlackjackMainStage> stage)
    : CardTablePresenter(BlackjackRoomPm::instance), _stage(stage)
{
    // When the time for bets is over, close() dispatches "changed", and updateControls() then
    // finds the panel closed and stops the timer.
    stage->betTimer()->elapsed->add(stage->betControlPanel(), &BlackjackBetControlPanel::close);
    stage->betControlPanel()->changed->add(this, &Self::updateControls);
    stage->insuranceView()->answered->add(this, &Self::updateControls);
}

void BlackjackGameEventProcessor::restoreState(Ref<Object> snapshot)
{
    _game = as<BlackjackProcessedObject>(snapshot)->gameData();
    setHurries(true);
    beginGame();
    showSeatsAndBets();
    // Each call shows one more card or move until the table matches the snapshot, so the loop
    // comes to an end.
    while (showNextCard() != kNothingLeft) {}
    setHurries(false);
}

void BlackjackGameEventProcessor::process(Ref<Object> snapshot)
{
    auto answer = as<BlackjackProcessedObject>(snapshot);
    auto game = answer->gameData();
    // Set by a step of the queue and not here, so that any steps still waiting from an earlier
    // snapshot go on reading their own game.
    thenAtOnce({this, [this, game] { _game = game; }});
    thenAtOnce({this, &Self::beginGame});
    thenAtOnce({this, &Self::showSeatsAndBets});
    repeat({this, &Self::showNextCard});
    thenAtOnce({this, &Self::askPlayers});
    // The order matters: the dealer's cards decide the outcomes, settle() puts the winnings on the
    // table, and only then can collect() move them to the players.
    if (game->isCompleted()) {
        repeat({this, &Self::playDealer});
        then({this, &Self::showOutcomes});
        then({this, &Self::settle});
        thenCelebrateLevel("BlackjackLevelUpTask", game);
        then({this, &Self::collect});
        then({this, &Self::pay});
    }
    finish(game, answer->piggyBanks());
}

// ---- Up to where the game stands ----

void BlackjackGameEventProcessor::beginGame()
{
    // _gameId starts as NaN, which equals nothing, so the first snapshot counts as a new game.
    if (std::exchange(_gameId, _game->gameId) == _game->gameId)
        return;
    _likesShown = 0;
    _stage->dealerView()->sweep(animates());
    _stage->playersView()->sweep(animates());
    _stage->betControlPanel()->beginGame(_game);
    if (animates())
        BlackjackSounds::instance->playRole("Sweep");
}

void BlackjackGameEventProcessor::showSeatsAndBets()
{
    auto panel = _stage->betControlPanel();
    _stage->playersView()->seat(_game);
    if (!_game->isAppUserCurrentlyPlaying())
        _stage->playerActionPanel()->hide();
    // While insurance is being offered, the offer waits for askPlayers(), when the cards are on
    // the table. In any other state, an old offer must go at once.
    if (_game->gameStatus != BlackjackGameStatus::PlayingInsurance)
        _stage->insuranceView()->follow(_game);
    // Must come before the bets are shown, because it can give back late bets and so change the
    // stake that is read below.
    panel->follow(_game);
    for (auto& place : _stage->playersView()->taken()) {
        auto player = place->player();
        place->showBet(player->isAppUser() ? panel->stake() : player->betAmount, animates());
        // That of a completed game tells how it ends.
        if (!_game->isCompleted())
            place->seatView()->showBalance(player->balance);
        // Turns only end here. They begin in askPlayers(), after the cards have been shown.
        if (player->userId != _game->currentPlayerIdTurn)
            place->endTurn();
    }
    showLikes();
}

void BlackjackGameEventProcessor::showLikes()
{
    auto likes = allIn(_game->events, [](auto& event) { return event.name == "Like" && event.data; });
    // Likes are counted even when nothing is animated, so that old ones aren't shown later. If two
    // of three likes have been shown, only likes[2] is left.
    for (; _likesShown < likes->size(); ++_likesShown)
        for (auto& place : _stage->playersView()->taken())
            if (animates() && place->player()->userId == likes[_likesShown]->data->get("targetUserId").toNumber()) {
                place->seatView()->showLike();
                BlackjackSounds::instance->playRole("Like");
            }
}

// Shows at most one thing per call: the first cards, then insurance, then the moves place by
// place. The order of the checks is the order on the table.
int BlackjackGameEventProcessor::showNextCard()
{
    if (!areCardsOut(*_game))
        return kNothingLeft;
    if (dealFirstCards())
        return millis("dealMillis", 280);
    auto places = _stage->playersView()->taken();
    for (auto& place : places)
        if (place->showInsurance(animates()))
            return ChipStack::FLIGHT_MILLIS;
    for (auto& place : places)
        if (place->showNextMove(animates()))
            return millis("moveMillis", 450);
    return kNothingLeft;
}

bool BlackjackGameEventProcessor::dealFirstCards()
{
    // Starts from the beginning with each call, and the views refuse a card they already have.
    // With two players, six calls deal one card each, the dealer's last in both rounds, and the
    // seventh returns false.
    for (int round = 0; round < 2; ++round) {
        for (auto& place : _stage->playersView()->taken())
            if (place->dealFirstCard(round, animates()))
                return true;
        if (_stage->dealerView()->dealFirstCard(_game, round, animates()))
            return true;
    }
    return false;
}

void BlackjackGameEventProcessor::askPlayers()
{
    for (auto& place : _stage->playersView()->taken())
        place->showTurn(_game);
    _stage->insuranceView()->follow(_game);
    _stage->playerActionPanel()->offerMoves();
    updateControls();
}

void BlackjackGameEventProcessor::updateControls()
{
    auto panel = _stage->betControlPanel();
    auto own = _game->getAppUser();
    // The player's own end of betting, if there is one, takes precedence over that of the table.
    if (panel->isOpen())
        _stage->betTimer()->runUntilBetsClose(own->betEndTime > 0 ? own->betEndTime : _game->placingBetsEndTime);
    else
        _stage->betTimer()->stop();
    _stage->changeBetLevelButton()->setEnabled(panel->stake() == 0);

    // The server begins with the first player's turn while the cards are still being dealt.
    auto places = _stage->playersView()->taken();
    auto inTurn = std::ranges::find_if(places, &BlackjackPlayerView::isShownInTurn);
    auto bar = _stage->informationBar();
    // The first case comes first because the player has something to decide then, or the game is
    // over. The later cases apply only to a player who is waiting.
    if (panel->isOpen() || _stage->insuranceView()->isOpen() || _game->isAppUserCurrentlyPlaying()
        || _game->isCompleted())
        bar->showMessage("#None");
    else if (_game->gameStatus == BlackjackGameStatus::Pending)
        bar->showMessage("#Shuffling");
    else if (_game->gameStatus == BlackjackGameStatus::Playing && !own->isPlayingInGame())
        bar->showMessage("#NextHand");
    else if (_game->gameStatus == BlackjackGameStatus::Playing && inTurn != places.end())
        bar->showMessage("#Turn", (*inTurn)->player()->firstName);
    else
        bar->showMessage(_game->gameStatus == BlackjackGameStatus::PlacingBets ? "#BetsClosed" : "#None");
}

// ---- The end of a game ----

int BlackjackGameEventProcessor::playDealer()
{
    return _stage->dealerView()->playOn(_game, true) ? millis("dealerMillis", 700) : kNothingLeft;
}

int BlackjackGameEventProcessor::showOutcomes()
{
    _stage->dealerView()->showOutcome(_game);
    for (auto& place : _stage->playersView()->taken())
        place->showOutcomes(_game);
    // Someone who only watched has no outcome. With a doubled bet of 100, the stake passed on is
    // 200.
    if (auto own = _game->getAppUser(); own->isPlayingInGame())
        _stage->informationBar()->showOutcome(stakeOf(*own), own->winAmount, BlackjackSounds::instance);
    return millis("outcomeMillis", 700);
}

int BlackjackGameEventProcessor::settle()
{
    for (auto& place : _stage->playersView()->taken())
        place->settle(_game);
    BlackjackSounds::instance->playRoleCyclic("Chips");
    return ChipStack::FLIGHT_MILLIS + millis("payoutMillis", 900);
}

int BlackjackGameEventProcessor::collect()
{
    for (auto& place : _stage->playersView()->taken())
        place->collect();
    return ChipStack::FLIGHT_MILLIS;
}

int BlackjackGameEventProcessor::pay()
{
    // Taken over only after collect(), so that the players' data doesn't run ahead of the chips on
    // the table.
    takePlayersData(_game);
    if (_game->getAppUser()->winAmount > 0)
        BlackjackSounds::instance->playRole("Collect");
    return millis("restMillis", 500);
}
