/*
 * Shows the cards, chips and outcomes of the dealer and the players. Calls go from
 * BlackjackPlayersView to its places, and from a place to its two hands and their chips. Methods
 * that show a next step compare the data with what already lies on the table, show at most one
 * difference and return whether they did, so a caller repeats them until they return false. Flags
 * such as _isSplit remember the steps that can't be seen from the number of cards, and sweep()
 * resets them for the next game. A place must have a player from seat() before its bets, cards or
 * results are shown.
 */
#include "v00/ui/blackjack/BlackjackViews.h"

#include "common/utils/ListSearch.h"
#include "data/blackjack/BlackjackGameData.h"
#include "data/blackjack/BlackjackUtils.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/blackjack/BlackjackSounds.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"
#include "v00/ui/table/ChipStack.h"
#include "v00/ui/table/TableSeatView.h"

// Returns null if there is no hand or it has no card at this index yet.
static Ref<BlackjackCard> cardOf(const Ref<BlackjackPlayerHand>& hand, int index)
{
    auto cards = presentIn(hand ? hand->cards : nullptr);
    return size_t(index) < cards.size() ? cards[size_t(index)] : nullptr;
}

// ---- A hand ----

BlackjackHandView::BlackjackHandView(Ref<RaraClip> mainClip)
    : CardHandView(mainClip, BlackjackSounds::instance, "com.orvanta.blackjack.Card")
{
}

Ref<RaraClip> BlackjackHandView::createFace(Ref<TableCard> card)
{
    return BlackjackUtils::createCardClip(as<BlackjackCard>(card));
}

// An open hand with an ace can have two scores, such as 7 and 17 for an ace and a six. One number
// is enough when the hand is done or has reached 21.
Text BlackjackHandView::scoreText()
{
    auto cards = make<List<Ref<BlackjackCard>>>();
    for (int i = 0; i < count(); ++i)
        cards->push(as<BlackjackCard>(cardAt(i)));
    int high = BlackjackUtils::computeHighScore(cards);
    return _isDone || high == 21 ? Text::of(high) : BlackjackUtils::computeHighLowScores(cards, "/");
}

// The number of cards shown is also the index of the next one: with two on the table, the card at
// index 2 follows.
bool BlackjackHandView::dealNext(Ref<BlackjackPlayerHand> hand, bool animate)
{
    auto card = cardOf(hand, count());
    if (card)
        deal(card, animate);
    return bool(card);
}

void BlackjackHandView::setDone()
{
    _isDone = true;
    // The score must be written again, because _isDone changes what scoreText() returns.
    showScore();
}

void BlackjackHandView::showOutcome(Text label)
{
    auto outcome = part(_clip, "outcome");
    // The same label again changes nothing, so a "#Blackjack" shown during the moves doesn't start
    // anew with the results. A null label, or one that the clip lacks, leads to "#None".
    if (std::exchange(_outcome, label) != label && !(label && outcome->gotoAndPlayIfExists(label)))
        outcome->gotoAndStop("#None");
}

void BlackjackHandView::sweep(bool animate)
{
    _isDone = false;
    showOutcome(nullptr);
    CardHandView::sweep(animate);
}

// ---- The dealer ----

void BlackjackDealerView::process(Ref<RaraClip> mainClip)
{
    _hand = own(make<BlackjackHandView>(mainClip), part(mainClip, "dealer"));
}

bool BlackjackDealerView::dealFirstCard(Ref<BlackjackGameData> game, int round, bool animate)
{
    auto upCard = cardOf(game->dealerHand, 0);
    if (!upCard || _hand->count() != round)
        return false;
    // The second card is dealt as null, face down, even if the snapshot already contains it.
    // playOn() turns it over.
    _hand->deal(round == 0 ? upCard : nullptr, animate);
    return true;
}

bool BlackjackDealerView::playOn(Ref<BlackjackGameData> game, bool animate)
{
    auto holeCard = cardOf(game->dealerHand, 1);
    // The hidden card is turned over before more are dealt. If the dealer has 10, 6 and 5 and the
    // 6 is still hidden, the first call turns it over, the second deals the 5 and the third
    // returns false.
    if (!holeCard || _hand->count() < 2 || _hand->cardAt(1))
        return _hand->dealNext(game->dealerHand, animate);
    _hand->turnOver(1, holeCard, animate);
    return true;
}

void BlackjackDealerView::showOutcome(Ref<BlackjackGameData> game)
{
    _hand->setDone();
    if (auto hand = game->dealerHand; hand && hand->dealtWithBlackjack())
        _hand->showOutcome("#Blackjack");
    else if (hand && hand->handState == BlackjackHandState::Busted)
        _hand->showOutcome("#Busted");
}

void BlackjackDealerView::sweep(bool animate) { _hand->sweep(animate); }

// ---- A place ----

BlackjackPlayerView::BlackjackPlayerView(Ref<RaraClip> mainClip) : _mainClip(std::move(mainClip)) {}

void BlackjackPlayerView::process(Ref<RaraClip> clip)
{
    auto flights = part(_mainClip, "flights");
    _seat = own(make<TableSeatView>(Function<void(double)>(BlackjackRoomPm::instance, &BlackjackRoomPm::sendLike)),
        part(clip, "seat"));
    _turnTimer = own(make<TableCountdown>(), part(clip, "turnTimer"));
    _insurance = own(make<ChipStack>(flights), part(clip, "insurance"));
    for (auto* name : {"hand1", "hand2"}) {
        auto hand = part(clip, name);
        _hands.push_back(
            {hand, own(make<BlackjackHandView>(_mainClip), hand), own(make<ChipStack>(flights), part(hand, "bet"))});
    }
    // Needs the seat, the timer and both hands, so it has to come last.
    endTurn();
}

void BlackjackPlayerView::seat(Ref<BlackjackGamePlayerData> player)
{
    // Compares the ids, because a new snapshot may bring another object for the same player, whose
    // cards must stay. If the player has left or changed, the place is cleared.
    if (_player && (!player || player->userId != _player->userId))
        sweep(true);
    _player = player;
    _seat->seat(player);
}

Ref<BlackjackPlayerHand> BlackjackPlayerView::handOf(int index) const
{
    return index == 0 ? _player->hand1 : _player->hand2;
}

bool BlackjackPlayerView::isDealtBlackjack() const
{
    // Two cards worth 21 after a split don't count as a blackjack, hence the check for a second
    // hand.
    return _player->hand1 && !_player->hand2 && _player->hand1->dealtWithBlackjack();
}

void BlackjackPlayerView::stake(Ref<ChipStack> stack, double amount, bool animate, Ref<DisplayObject> source)
{
    // Without a change there is neither a flight nor a sound, so this may be called with each
    // snapshot.
    if (stack->amount() == amount)
        return;
    stack->changeTo(amount, !animate ? nullptr : source ? source : _seat->clip());
    if (animate)
        BlackjackSounds::instance->playRoleCyclic("Chips");
}

// Once a bet of 100 has been doubled to 200, setting it from betAmount again would take the added
// chips away.
void BlackjackPlayerView::showBet(double amount, bool animate, Ref<DisplayObject> source)
{
    // From the first card on, the moves say what lies there.
    if (_hands[0].cards->count() == 0)
        stake(_hands[0].bet, amount, animate, source);
}

bool BlackjackPlayerView::dealFirstCard(int round, bool animate)
{
    // After a split the first hand is back to one card, which would look like a hand waiting for
    // round 1. If 8 and 8 were split before being shown, round 1 deals the 8 that now begins
    // hand2, not the card that has since joined hand1.
    if (_isSplit || _hands[0].cards->count() != round)
        return false;
    // The pair may be split already.
    auto card = round == 1 && _player->hand2 ? cardOf(_player->hand2, 0) : cardOf(_player->hand1, round);
    if (card)
        _hands[0].cards->deal(card, animate);
    return bool(card);
}

bool BlackjackPlayerView::showInsurance(bool animate)
{
    // The flag is set only if insurance was requested, and from then on the chips aren't laid
    // again.
    if (!_player->insuranceRequested || std::exchange(_isInsured, true))
        return false;
    stake(_insurance, _player->betAmount / 2, animate);
    return true;
}

bool BlackjackPlayerView::showNextMove(bool animate)
{
    // The pair must lie on the table before it can be split, even if the snapshot is already
    // further on.
    if (_player->hand2 && !_isSplit && _hands[0].cards->count() == 2) {
        split(animate);
        return true;
    }
    // Each half of a split gets its second card before the first one is played.
    for (int index = 0; _isSplit && index < 2; ++index)
        if (auto cards = _hands[size_t(index)].cards; cards->count() == 1 && cards->dealNext(handOf(index), animate))
            return true;
    // The second hand has its turn only when the first has nothing left to show.
    return showNextMoveOf(0, animate) || showNextMoveOf(1, animate);
}

void BlackjackPlayerView::split(bool animate)
{
    _isSplit = true;
    // Leaves one card in each hand, which is what showNextMove() looks for when it deals the
    // second cards. The bet of the first hand stays, and the second hand gets an equal one.
    _hands[0].cards->passLastCardTo(_hands[1].cards, animate);
    moveFirstHand(true, animate);
    stake(_hands[1].bet, _player->betAmount, animate);
}

void BlackjackPlayerView::moveFirstHand(bool aside, bool animate)
{
    // Moved aside, the first hand mirrors the second: if that one is at x = 40 with a scale of
    // 0.8, the first goes to -40 with 0.8. Otherwise it returns to 0 with a scale of 1.
    auto first = _hands[0].clip, second = _hands[1].clip;
    double scale = aside ? second->scaleX() : 1;
    // An earlier move that is still running would go on changing the same properties.
    Playing::killTweensOf(first);
    auto move = Tween::to(first, CardHandView::FLIGHT_MILLIS / 1000.,
        {{"x", aside ? -second->x() : 0}, {"scaleX", scale}, {"scaleY", scale}});
    if (!animate)
        move->complete();
}

bool BlackjackPlayerView::showNextMoveOf(int index, bool animate)
{
    auto hand = handOf(index);
    Hand& shown = _hands[size_t(index)];
    if (!hand)
        return false;
    // The added chips are laid in a step of their own, before the card that the doubling brings.
    if (hand->wasDoubled && !std::exchange(shown.isDoubled, true)) {
        stake(shown.bet, 2 * _player->betAmount, animate);
        return true;
    }
    if (shown.cards->dealNext(hand, animate))
        return true;
    // Reached only when all cards of the hand are shown, so an outcome never appears before the
    // card that causes it. isClosed lets this happen once.
    if (!hand->handState || !hand->handState->isCompleted() || std::exchange(shown.isClosed, true))
        return false;

    shown.cards->setDone();
    Text outcome = hand->handState == BlackjackHandState::Busted ? "Busted" : isDealtBlackjack() ? "Blackjack" : "";
    // A hand that simply ends has no label, and false lets the other hand go on without a pause.
    if (!outcome)
        return false;
    shown.cards->showOutcome("#" + outcome);
    if (animate && _player->isAppUser())
        BlackjackSounds::instance->playRole(outcome);
    return true;
}

void BlackjackPlayerView::showTurn(Ref<BlackjackGameData> game)
{
    // Also ends the turn of a player who is no longer active, though the game may still name them.
    if (game->gameStatus != BlackjackGameStatus::Playing || game->currentPlayerIdTurn != _player->userId
        || !_player->isActive())
        return endTurn();
    _isShownInTurn = true;
    _seat->setHighlighted(true);
    for (int index = 0; index < 2; ++index)
        part(_hands[size_t(index)].clip, "marker")->setVisible(index == _player->getActivePlayingHand());
    if (game->playerActionEndTime > 0)
        _turnTimer->runUntil(game->playerActionEndTime);
}

void BlackjackPlayerView::endTurn()
{
    _isShownInTurn = false;
    _seat->setHighlighted(false);
    _turnTimer->stop();
    for (auto& hand : _hands)
        part(hand.clip, "marker")->setVisible(false);
}

// That of the first hand first, whichever number the server begins with.
std::vector<Ref<BlackjackPlayerResult>> BlackjackPlayerView::resultsIn(Ref<BlackjackGameData> game) const
{
    auto results =
        allIn(game->results, [&](auto& result) { return result.seatNumber == _player->seatNumber; })->items();
    std::ranges::stable_sort(results, {}, [](auto& result) { return result->hand; });
    // showOutcomes() uses the position of a result as the index of a hand, so there must not be
    // more results than hands.
    results.resize(std::min(results.size(), _hands.size()));
    return results;
}

void BlackjackPlayerView::showOutcomes(Ref<BlackjackGameData> game)
{
    for (size_t index = 0; auto& result : resultsIn(game)) {
        // Only a win is renamed. A dealt blackjack that doesn't win keeps the name of its result.
        bool isBlackjack = result->resultType == BlackjackResultType::Win && isDealtBlackjack();
        _hands[index++].cards->showOutcome(isBlackjack ? "#Blackjack" : "#" + Value(result->resultType).toText());
    }
}

void BlackjackPlayerView::settle(Ref<BlackjackGameData> game)
{
    auto tray = part(_mainClip, "tray");
    auto results = resultsIn(game);
    // The results cover only the hands, so what remains of the total win belongs to the insurance.
    // With a total of 150 and a lost hand that wins 0, the insurance stack becomes 150. Without
    // insurance it stays at 0.
    double ofInsurance = _player->winAmount;
    for (size_t index = 0; index < _hands.size(); ++index) {
        double win = index < results.size() ? results[index]->winAmount : 0;
        // A win of 0 takes the lost bet to the tray. A hand without a result is treated the same
        // way.
        _hands[index].bet->changeTo(win, tray);
        ofInsurance -= win;
    }
    _insurance->changeTo(_isInsured ? std::max(ofInsurance, 0.) : 0, tray);
}

void BlackjackPlayerView::collect()
{
    for (auto& stack : {_hands[0].bet, _hands[1].bet, _insurance})
        stack->changeTo(0, _seat->clip());
    // The presenter holds back the balance of a completed game, so it is shown here, as the chips
    // go to the player.
    _seat->showBalance(_player->balance);
}

// Clears chips directly, without a flight. A flag left set would keep the next game from showing
// that step.
void BlackjackPlayerView::sweep(bool animate)
{
    endTurn();
    _insurance->setAmount(0);
    _isInsured = false;
    for (auto& hand : _hands) {
        hand.cards->sweep(animate);
        hand.bet->setAmount(0);
        hand.isDoubled = hand.isClosed = false;
    }
    // Only a split has moved the first hand, so only then must it go back to the middle, at full
    // size.
    if (std::exchange(_isSplit, false))
        moveFirstHand(false, false);
}

// ---- All places ----

void BlackjackPlayersView::process(Ref<RaraClip> mainClip)
{
    part(mainClip, "place0");
    for (auto clip : mainClip->fishClipsByIndex("place"))
        _places.push_back(own(make<BlackjackPlayerView>(mainClip), clip));
}

void BlackjackPlayersView::seat(Ref<BlackjackGameData> game)
{
    // An entry without a player clears its place. With five places, the last argument is 2, the
    // index of the middle one.
    for (size_t place = 0; auto& player : placePlayers(game->seated(), int(_places.size()), int(_places.size()) / 2))
        _places[place++]->seat(as<BlackjackGamePlayerData>(player));
}

std::vector<Ref<BlackjackPlayerView>> BlackjackPlayersView::taken() const
{
    // Works on a copy, because _places must keep its order on the screen. The result is ordered by
    // seat number, which gives the order of dealing and playing.
    auto places = _places;
    std::erase_if(places, [](auto& place) { return !place->player(); });
    std::ranges::sort(places, {}, [](auto& place) { return place->player()->seatNumber; });
    return places;
}

void BlackjackPlayersView::sweep(bool animate)
{
    for (auto& place : _places)
        place->sweep(animate);
}
