/*
 * Turns each state of the game into what the table shows. A state is first shown as bets, seats
 * and controls; a completed game then runs through a chain of steps that deal the cards, name the
 * winner and move the chips. The steps read the game from _game, so show must have stored it
 * before they run. Each step returns the milliseconds it takes, or kNothingLeft when a repeated
 * step has no more to do. The bet timer and the player's own bets refresh the controls between
 * states.
 */
#include "v00/ui/baccarat/BaccaratGameEventProcessor.h"

#include "v00/ui/baccarat/BaccaratGameProperties.h"
#include "v00/ui/baccarat/BaccaratMainStage.h"
#include "v00/ui/baccarat/BaccaratRoomSignals.h"
#include "v00/ui/baccarat/BaccaratSounds.h"
#include "v00/ui/baccarat/BaccaratViews.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"
#include "v00/ui/table/ChipStack.h"

using Self = BaccaratGameEventProcessor;

// Reads a duration from the table's settings. A negative value becomes 0, so -200 means no wait.
static int millis(const char* key, int otherwise)
{
    return std::max(toInt32(BaccaratGameProperties::getValue(key, otherwise).toNumber()), 0);
}

// The stage's views must exist by now, because the bet timer is asked for here.
BaccaratGameEventProcessor::BaccaratGameEventProcessor(Ref<IBaccaratMainStage> stage)
    : CardTablePresenter(BaccaratRoomPm::instance), _stage(stage)
{
    auto signals = BaccaratRoomPm::instance->signals;
    stage->betTimer()->elapsed->add(this, &Self::closeBets);
    signals->betPlaced()->add(this, &Self::updateControls);
    signals->skipResults()->add(this, &Self::skip);
}

// Shows the state without queueing the deal, so a game that is already completed appears without
// its cards being dealt.
void BaccaratGameEventProcessor::restoreState(Ref<Object> snapshot)
{
    setHurries(true);
    show(as<BaccaratProcessedObject>(snapshot)->gameData());
    setHurries(false);
}

void BaccaratGameEventProcessor::process(Ref<Object> snapshot)
{
    auto answer = as<BaccaratProcessedObject>(snapshot);
    auto game = answer->gameData();
    thenAtOnce({this, &Self::show, game});
    // The order matters: the chips are settled while the bets still lie on the fields, and the
    // balances change only after the chips have been collected.
    if (game->isCompleted()) {
        then({this, &Self::beginDeal});
        repeat({this, &Self::dealFirstCards});
        repeat({this, &Self::playOn});
        then({this, &Self::showWinner});
        then({this, &Self::settle});
        thenCelebrateLevel("BaccaratLevelUpTask", game);
        then({this, &Self::collect});
        then({this, &Self::pay});
    }
    finish(game, answer->piggyBanks());
}

// ---- The bets ----

void BaccaratGameEventProcessor::show(Ref<BaccaratGameData> game)
{
    // The first state counts as no next game, so nothing is swept. Within one game an older
    // version is dropped, such as version 5 after version 7, but a completed game is let through
    // because its result must be dealt.
    bool isNextGame = _game && _game->gameId != game->gameId;
    // A late answer.
    if (_game && !isNextGame && game->version < _game->version && !game->isCompleted())
        return;
    if (isNextGame) {
        _isTimeOver = false;
        _stage->dealerView()->sweep();
        _stage->betGroupPanel()->sweep();
        _stage->playersView()->highlightWinners(false);
        _stage->informationBar()->showMessage("#None");
        BaccaratSounds::instance->playRole("Sweep");
    }
    // True only when betting starts while the player watches. The first state after entering and
    // further bets in the same phase do not repeat the call.
    bool opens = _game && game->gameStatus == BaccaratGameStatus::PlacingBets
        && (isNextGame || _game->gameStatus != game->gameStatus);
    if (opens)
        BaccaratSounds::instance->playRoleCyclic("PlaceYourBetsPlease");

    // Replaced only now, because the comparisons above need the previous game.
    _game = game;
    _stage->playersView()->seat(game);
    // The balances of a completed game would tell how it ends.
    if (!game->isCompleted())
        _stage->playersView()->showBalances();
    _stage->betGroupPanel()->showBets(game, animates());
    updateControls();
}

// Closes betting on this side when the timer ends, although the game's status may still be
// PlacingBets. The flag holds until the next game.
void BaccaratGameEventProcessor::closeBets()
{
    _isTimeOver = true;
    BaccaratSounds::instance->playRoleCyclic("NoMoreBetsPlease");
    updateControls();
}

// Needs _game. It derives each control afresh from the status and the flag, so it may be called at
// any time after the first state.
void BaccaratGameEventProcessor::updateControls()
{
    bool takesBets = _game->gameStatus == BaccaratGameStatus::PlacingBets, isOpen = takesBets && !_isTimeOver;
    _stage->betControlPanel()->setOpen(isOpen);
    _stage->betGroupPanel()->setOpen(isOpen);
    if (isOpen)
        _stage->betTimer()->runUntilBetsClose(_game->placingBetsEndTime);
    else
        _stage->betTimer()->stop();
    // Shown in the gap between the end of the timer and the next status.
    _stage->resultPendingMessage()->setShown(takesBets && _isTimeOver);
    _stage->pendingMessageView()->setShown(_game->gameStatus == BaccaratGameStatus::Pending);
    _stage->totalBetView()->update();
    // The bet level can be changed only while the player has no bets on the table.
    _stage->changeBetLevelButton()->setEnabled(BaccaratRoomPm::instance->getAppUserTotalBet() == 0);
}

// ---- The deal ----

int BaccaratGameEventProcessor::beginDeal()
{
    _isDealing = true;
    _stage->skipButton()->setShown(true);
    return 0;
}

int BaccaratGameEventProcessor::dealFirstCards()
{
    // Deals one card for each call, and the returned pause separates it from the next.
    return _stage->dealerView()->dealFirstCards(_game, animates()) ? millis("dealMillis", 350) : kNothingLeft;
}

int BaccaratGameEventProcessor::playOn()
{
    return _stage->dealerView()->playOn(_game, animates()) ? millis("turnMillis", 1000) : kNothingLeft;
}

void BaccaratGameEventProcessor::skip()
{
    // Outside the deal a skip is ignored, so it cannot hurry the payout.
    if (_isDealing)
        setHurries(true);
}

int BaccaratGameEventProcessor::showWinner()
{
    // Ends the hurry of a skipped deal, so that the outcome and the payout run at their usual
    // pace.
    _isDealing = false;
    setHurries(false);
    _stage->skipButton()->setShown(false);
    _stage->dealerView()->showWinner(_game->winner);
    _stage->betGroupPanel()->showWinningGroups(_game);
    _stage->playersView()->highlightWinners(true);
    _stage->informationBar()->addToHistory(_game->winner);

    auto own = _game->getAppUser();
    // A player who has not bet is told of no win or loss.
    if (double stake = BaccaratBet::getTotalBet(own->bets); stake > 0)
        _stage->informationBar()->showOutcome(stake, own->winAmount, BaccaratSounds::instance);
    return millis("outcomeMillis", 900);
}

int BaccaratGameEventProcessor::settle()
{
    _stage->betGroupPanel()->settle(_game);
    BaccaratSounds::instance->playRoleCyclic("Chips");
    return ChipStack::FLIGHT_MILLIS + millis("payoutMillis", 900);
}

int BaccaratGameEventProcessor::collect()
{
    _stage->betGroupPanel()->collect();
    return ChipStack::FLIGHT_MILLIS;
}

int BaccaratGameEventProcessor::pay()
{
    // The balances were held back in show, and appear now that the result is known.
    takePlayersData(_game);
    _stage->playersView()->showBalances();
    if (_game->getAppUser()->winAmount > 0)
        BaccaratSounds::instance->playRole("Collect");
    return millis("restMillis", 500);
}
