/*
 * Lets the player bet, move and answer the insurance offer at a blackjack table. The bet panel
 * keeps a local stake, charges changes at once and corrects itself when the model or the dealt
 * game shows another amount. The action panel announces through the appUserInput signal whether a
 * move may be made; the buttons and the turn timer follow that signal. These views reach the model
 * and the player's own place through static instances, so they need an open room.
 */
#include "v00/ui/blackjack/BlackjackControls.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/NumberFormatUtils.h"
#include "pm/InsufficientFundsHelper.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/blackjack/BlackjackRoomSignals.h"
#include "v00/ui/blackjack/BlackjackSounds.h"
#include "v00/ui/blackjack/BlackjackViews.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"
#include "v00/ui/blackjack/rooms/BlackjackRoomManager.h"

// The last bet is sent at once.
static constexpr int kBetLeadMs = 1000;
// The bound is included: a tick sounds with 3 seconds left, but not with 4.
static constexpr int kTickingSeconds = 3;

static BlackjackRoomPm& table() { return *BlackjackRoomPm::instance; }
static Ref<BlackjackPlayerView> ownPlace() { return BlackjackRoomManager::instance->getAppUserView(); }

// ---- Betting ----

void BlackjackBetControlPanel::process(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "betPanel");
    fillRack(_clip, table().betAmounts());
    // Clearing and repeating go through bet() like a chip does, so the same limits and balance
    // steps apply.
    _clearButton = button(_clip, "clearButton", {this, [this] { bet(0, nullptr); }});
    _rebetButton = button(_clip, "rebetButton", {this, [this] { bet(_lastStake, nullptr); }});
    _dealButton = button(_clip, "dealButton", {this, &BlackjackBetControlPanel::close});
    table().signals->totalBetChanged()->add(this, &BlackjackBetControlPanel::onTotalBetChanged);
    update();
}

void BlackjackBetControlPanel::beginGame(Ref<BlackjackGameData> game)
{
    // A stake that the game already holds is taken over without charging it again.
    _stake = game->getAppUser()->betAmount;
    _takesBets = _isDone = false;
}

void BlackjackBetControlPanel::follow(Ref<BlackjackGameData> game)
{
    _takesBets = game->gameStatus == BlackjackGameStatus::PlacingBets;
    // From here on the server's amount is final. If 300 was placed and 200 is played, 100 goes
    // back. The stakes are then equal, so a repeated call returns nothing more.
    if (game->gameStatus && game->gameStatus->wereCardsGiveToPlayers()) {
        double played = game->getAppUser()->betAmount;
        // The bet was changed too late, so the server plays with the one before.
        if (_stake != played)
            table().takeBackBets(_stake - played);
        _stake = played;
        // A game that was sat out keeps the earlier stake for the rebet button.
        _lastStake = played > 0 ? played : _lastStake;
    }
    update();
}

void BlackjackBetControlPanel::onChip(int index)
{
    auto& [chip, worth] = _chips[size_t(index)];
    table().setCurrentDenominator(worth);
    bet(_stake + worth, chip->displayObject());
}

// Takes the new total, not the amount to add. Raising 100 to 150 needs 50 more, and a total of 0
// gives the whole stake back.
void BlackjackBetControlPanel::bet(double stake, Ref<DisplayObject> source)
{
    if (!isOpen() || stake > table().getMaxBet())
        return;
    if (!table().isBetPossible(stake - _stake)) {
        BlackjackSounds::instance->playRole("Refused");
        return InsufficientFundsHelper::showInsufficientFundsPopups("blackjack", "Coins");
    }
    // std::exchange stores the new stake and returns the old one, so only the difference is
    // charged.
    table().deductPlayerBalance(stake - std::exchange(_stake, stake));
    ownPlace()->showBet(stake, true, source);
    table().requestSetGameBet(stake, false);
}

void BlackjackBetControlPanel::close()
{
    if (!isOpen())
        return;
    // Set before the request is sent, so that a correction arriving through onTotalBetChanged()
    // can open the panel again.
    _isDone = true;
    if (_stake > 0)
        table().requestSetGameBet(_stake, true);
    update();
}

void BlackjackBetControlPanel::onTotalBetChanged()
{
    // The server has refused the stake: the player may try another while there is time.
    if (double bet = table().getGameBetAmount(); bet != _stake) {
        // Only the stake and the chips shown are corrected here; this method leaves the balance
        // alone.
        _stake = bet;
        _isDone = false;
        ownPlace()->showBet(bet, true);
    }
    update();
}

void BlackjackBetControlPanel::update()
{
    _clip->setVisible(isOpen());
    // A chip is off if it would exceed the limit: with a stake of 480 and a limit of 500, a chip
    // of 50 is disabled.
    for (auto& [chip, worth] : _chips)
        enable(chip, _stake + worth <= table().getMaxBet());
    enable(_clearButton, _stake > 0);
    enable(_dealButton, _stake > 0);
    // Exactly one of the two buttons is visible. Without a stake or an earlier one, that is the
    // deal button, which is then disabled.
    _rebetButton->setVisible(_stake == 0 && _lastStake > 0);
    _dealButton->setVisible(!_rebetButton->visible());
    changed->dispatch();
}

BlackjackBetTimer::BlackjackBetTimer() : CardBetTimer(BlackjackSounds::instance, kBetLeadMs) {}

// ---- Moves ----

void BlackjackActionButton::process(Ref<RaraClip> mainClip)
{
    _button = button(mainClip, _clipName, {this, &BlackjackActionButton::click});
    // Stays disabled until the appUserInput signal allows a move.
    _button->setEnabled(false);
    table().signals->appUserInput()->add(this, &BlackjackActionButton::onAppUserInput);
}

void BlackjackActionButton::onAppUserInput(bool mayMove) { enable(_button, mayMove && isPossible()); }

void BlackjackActionButton::click()
{
    // Checked again, since the game may have moved on after the button was enabled.
    if (!isPossible())
        return;
    BlackjackSounds::instance->playButtonRole(_move);
    table().signals->actionButtonClicked()->dispatchInTurns(_move);
    request();
}

bool HitActionButton::isPossible() { return table().isHitPossible(); }
void HitActionButton::request() { table().requestHit(); }
bool StandActionButton::isPossible() { return table().isStandPossible(); }
void StandActionButton::request() { table().requestStand(); }
bool DoubleBetActionButton::isPossible() { return table().isDoubleHitPossible(); }
void DoubleBetActionButton::request() { table().requestDoubleHit(); }
bool SplitBetActionButton::isPossible() { return table().isSplitBetPossible(); }
void SplitBetActionButton::request() { table().requestSplitBet(); }

void BlackjackPlayerActionPanel::process(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "actionPanel");
    _clip->setVisible(false);
    // The timer belongs to the player's place, so that view has to exist before this panel is
    // processed.
    _timer = ownPlace()->turnTimer();
    _timer->ticked->add(this, &BlackjackPlayerActionPanel::onTick);
    _timer->elapsed->add(this, &BlackjackPlayerActionPanel::onTimeOver);
    table().signals->appUserInput()->add(this, &BlackjackPlayerActionPanel::onAppUserInput);
}

void BlackjackPlayerActionPanel::offerMoves()
{
    // A possible hit stands for the player's turn: without it, the whole panel is hidden.
    if (!table().isHitPossible())
        return hide();
    // Plays only when the panel appears, not on each further call during the same turn.
    if (!_clip->visible())
        BlackjackSounds::instance->playRole("YourTurn");
    _clip->setVisible(true);
    // While a move is pending this sends false, which disables the buttons and stops the timer.
    table().signals->appUserInput()->dispatchInTurns(!table().isMovePending());
}

void BlackjackPlayerActionPanel::hide()
{
    // Asked before the clip is hidden, so the signal is sent only if moves were on offer.
    if (_clip->visible())
        table().signals->appUserInput()->dispatchInTurns(false);
    _clip->setVisible(false);
}

void BlackjackPlayerActionPanel::onAppUserInput(bool mayMove)
{
    // A value of true doesn't start the timer here.
    if (!mayMove)
        _timer->stop();
}

void BlackjackPlayerActionPanel::onTick(int secondsLeft)
{
    if (secondsLeft <= kTickingSeconds)
        BlackjackSounds::instance->playRole("Tick");
}

void BlackjackPlayerActionPanel::onTimeOver() { table().signals->appUserActionTimerElapsed()->dispatch(); }

// ---- Insurance ----

void BlackjackInsuranceView::process(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "insurancePanel");
    _yesButton = button(_clip, "yesButton", {this, &BlackjackInsuranceView::answer, true});
    button(_clip, "noButton", {this, &BlackjackInsuranceView::answer, false});
    _timer = own(make<TableCountdown>(), part(_clip, "insuranceTimer"));
    // Running out of time counts as a "no".
    _timer->elapsed->add(this, &BlackjackInsuranceView::answer, false);
    hide();
}

bool BlackjackInsuranceView::isOpen() const { return _clip->visible(); }

void BlackjackInsuranceView::follow(Ref<BlackjackGameData> game)
{
    auto seat = game->getAppUser();
    // The remembered game id keeps the offer closed after an answer, even if the data doesn't show
    // the reply yet.
    if (game->gameStatus != BlackjackGameStatus::PlayingInsurance || game->gameId == _answeredGameId
        || !seat->isPlayingInGame() || seat->insuranceRequested)
        return hide();
    // Insurance costs half the bet, so 50 for a bet of 100. If the balance is too low, only "yes"
    // is disabled.
    _price = seat->betAmount / 2;
    ContainerUtils::updateSmartTextFieldWithSingleParam(_clip, "priceLabel", NumberFormatUtils::formatNumber(_price));
    enable(_yesButton, table().isBetPossible(_price));
    _clip->setVisible(true);
    // Ends a second early, so the automatic answer goes out before the deadline. Without an end
    // time, the timer isn't started here.
    if (game->insuranceEndTime > 0)
        _timer->runUntil(game->insuranceEndTime - kBetLeadMs);
}

void BlackjackInsuranceView::answer(bool wantsInsurance)
{
    _answeredGameId = table().currentGameData()->gameId;
    // Also stops the timer, so that it can't give a second answer.
    hide();
    table().replyInsurance(wantsInsurance);
    answered->dispatch();
}

void BlackjackInsuranceView::hide()
{
    _clip->setVisible(false);
    _timer->stop();
}

// ---- The rest ----

BlackjackDevDataArea::BlackjackDevDataArea() : CardDevDataArea(BlackjackRoomPm::instance) {}
// Like its neighbours, it gets the model on construction, so it must be created after the model.
BlackjackInformationBar::BlackjackInformationBar() : CardInformationBar(BlackjackRoomPm::instance) {}
BlackjackChangeBetLevelButton::BlackjackChangeBetLevelButton() : TableBetLevelButton(BlackjackRoomPm::instance) {}
