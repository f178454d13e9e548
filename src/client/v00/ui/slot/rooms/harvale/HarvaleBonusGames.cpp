/*
 * Plays rounds of five-card draw and then, if there is a win and the second game is offered, lets
 * the player bet it on a card's colour. Both mediators send a move through their pm, switch off
 * the buttons that send, and wait for the answered signal, whose handler reads the new state and
 * redraws. The poker hides its view and hands its container and win to the second game, which
 * calls back with the final amount. That amount is stored and completes the task.
 */
#include "v00/ui/slot/rooms/harvale/HarvaleBonusGames.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/bonusGames/DoubleOrNothingGame.h"
#include "v00/data/slot/bonusGames/JacksOrBetterGame.h"
#include "v00/ui/slot/bonusGames/BonusGameModels.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

constexpr int kCards = 5, kRanks = 13, kDeck = 52;
constexpr const char* kFailed = "That didn't work. Please try again.";

static Ref<RaraClip> addView(const Ref<Container>& container, const char* name)
{
    if (!container)
        throw Error("The machine's stage has no place for its bonus game");
    auto view = GuiUtils::createClip(openMachineArtPrefix() + name);
    container->addChild(view);
    return view;
}

// Cards count from 0, suit by suit: hearts, diamonds, clubs, spades, each from the two to the ace.
static void turnUp(const Ref<RaraClip>& card, int id)
{
    // Ids outside the deck are moved to its nearest end, so that the labels exist. The id 30 gives
    // suit 30 / 13 = 2 and rank 30 % 13 = 4, the six of clubs, shown with "#Suit2" and "#Black4".
    id = std::clamp(id, 0, kDeck - 1);
    card->fishRaraClip("turner")->gotoAndPlay("#Turn");
    card->fishRaraClip("suit")->gotoAndStop(Text("#Suit") + id / kRanks);
    card->fishRaraClip("rank")->gotoAndStop(Text(id < 2 * kRanks ? "#Red" : "#Black") + id % kRanks);
    SlotSoundPlayer::instance()->playSound("BetUp");
}

// ---- Jacks or better ----

void JacksOrBetterMediatorHarvale::executeImpl(Ref<ExecutionContext>)
{
    auto game = pm->game();
    if (!game->currentHand || !game->currentHand->getCardsIds() || game->currentHand->getCardsIds()->size() != kCards)
        return dispatchError("The game of poker has no hand of five cards");
    _view = addView(_container, "JacksOrBetter");
    for (int place = 0; place < kCards; ++place)
        _view->fishSmartButton(Text("card") + place)
            ->clicked()
            ->add(this, &JacksOrBetterMediatorHarvale::toggleHold, place);
    for (auto hand : constantsOf<PokerWinningHand>())
        ContainerUtils::updateSmartTextFieldNumber(_view, hand->name(), std::round(game->roundBet * hand->factor()));
    _dealButton = _view->fishSmartButton("dealButton");
    _dealButton->clicked()->add(this, &JacksOrBetterMediatorHarvale::onDealClicked);
    pm->answered->add(this, &JacksOrBetterMediatorHarvale::onAnswered);
    _held->clear();
    // No card has the id -1, so show() turns all five up at the start.
    _shownCards.fill(-1);
    show();
}

void JacksOrBetterMediatorHarvale::show()
{
    auto game = pm->game();
    auto hand = game->currentHand;
    for (int place = 0; place < kCards; ++place)
        showCard(place, true);
    MachineRoom::setText(_view, "roundsLabel", Text::of(game->roundsLeft));
    ContainerUtils::updateSmartTextFieldNumber(_view, "winLabel", game->winAmount);
    MachineRoom::setText(_view, "newsLabel",
        !hand->finished              ? "Touch the cards to hold"
            : hand->getWinningType() ? hand->getWinningType()->displayName() + "!"
                                     : "No win");
    _view->fishRaraClip("dealCaption")->gotoAndStop(game->gameOver() ? "#Collect" : hand->finished ? "#Deal" : "#Draw");
    _dealButton->setEnabled(true);
}

void JacksOrBetterMediatorHarvale::showCard(int place, bool turns)
{
    auto hand = pm->game()->currentHand;
    auto card = _view->fishRaraClip(Text("card") + place);
    int id = (*hand->getCardsIds())[place];
    // With turns false the exchange is not evaluated, and a toggled hold changes only the mark.
    // After a draw, a held card has the same id as before and stays as it is, while a replaced one
    // turns.
    if (turns && std::exchange(_shownCards[size_t(place)], id) != id)
        turnUp(card, id);
    bool wins = hand->finished && hand->getWinningLocations() && hand->getWinningLocations()->contains(place);
    card->fishRaraClip("mark")->gotoAndStop(wins ? "#Win" : _held->contains(place) ? "#Held" : "#None");
}

void JacksOrBetterMediatorHarvale::toggleHold(int place)
{
    // Holds can change only between the deal and the draw, and not while a call is under way.
    if (pm->isWaiting() || pm->game()->currentHand->finished)
        return;
    if (_held->contains(place))
        _held->takeAt(_held->indexOf(place));
    else
        _held->push(place);
    showCard(place, false);
}

void JacksOrBetterMediatorHarvale::onDealClicked()
{
    _dealButton->setEnabled(false);
    // The same button deals, draws and collects. It stays off until show() runs for the answer, so
    // one press sends one call. The holds go as a copy because onAnswered() clears _held.
    if (!pm->game()->gameOver())
        return pm->deal(_held->copy());
    double won = pm->game()->winAmount;
    if (won <= 0 || !doubleOrNothing->isOffered())
        return end(won);
    _view->setVisible(false);
    doubleOrNothing->play(_container, won, {this, &JacksOrBetterMediatorHarvale::end});
}

void JacksOrBetterMediatorHarvale::onAnswered()
{
    auto hand = pm->game()->currentHand;
    if (!hand || !hand->getCardsIds() || hand->getCardsIds()->size() != kCards)
        return dispatchError("The game of poker has no hand of five cards");
    // The caption still tells the state before the call, so it must be read before show() changes
    // it. A finished hand under "#Draw", or an open one under "#Deal", means that the call worked.
    // An open hand still under "#Draw" means that it failed, and the holds stay for another try.
    bool hasMoved = hand->finished ? _view->fishRaraClip("dealCaption")->currentLabel() == "#Draw"
                                   : _view->fishRaraClip("dealCaption")->currentLabel() != "#Draw";
    if (hasMoved)
        _held->clear();
    show();
    if (!hasMoved)
        MachineRoom::setText(_view, "newsLabel", kFailed);
    else if (hand->finished && hand->winAmount > 0)
        SlotSoundPlayer::instance()->playSound("WinMedium");
}

void JacksOrBetterMediatorHarvale::end(double winAmount)
{
    _winAmount = winAmount;
    dispatchComplete();
}

void JacksOrBetterMediatorHarvale::dispose()
{
    pm->answered->remove(this, &JacksOrBetterMediatorHarvale::onAnswered);
    _view = nullptr;
    _dealButton = nullptr;
    _container = nullptr;
}

// ---- Double or nothing ----

bool DoubleOrNothingGameMediatorHarvale::isOffered()
{
    return pm->game() && (pm->game()->status == "Init" || pm->game()->status == "Playing");
}

// Call it only after isOffered() has said yes, since the game is read here without a null check. A
// game already under way goes on from its own total: if a win of 100 was doubled before, it starts
// at 200 and the passed stake is ignored.
void DoubleOrNothingGameMediatorHarvale::play(Ref<Container> container, double stake, Function<void(double)> done)
{
    _view = addView(container, "DoubleOrNothing");
    _stake = pm->game()->status == "Playing" ? pm->game()->totalWinAmount : stake;
    _done = done;
    _buttons = make<List<Ref<SmartButton>>>();
    auto listen = [this](Text name, Function<void()> send) {
        _buttons->push(_view->fishSmartButton(name));
        _buttons->last()->clicked()->add(this, &DoubleOrNothingGameMediatorHarvale::move, send);
    };
    listen("redButton", {pm, &DoubleOrNothingGamePm::gamble, true});
    listen("blackButton", {pm, &DoubleOrNothingGamePm::gamble, false});
    listen("collectButton", {this, [this] { _isCollecting = true, pm->endGame(); }});
    pm->answered->add(this, &DoubleOrNothingGameMediatorHarvale::onAnswered);
    ContainerUtils::updateSmartTextFieldNumber(_view, "winLabel", _stake);
}

void DoubleOrNothingGameMediatorHarvale::enableButtons(bool enabled)
{
    for (auto button : _buttons)
        button->setEnabled(enabled);
}

void DoubleOrNothingGameMediatorHarvale::move(Function<void()> send)
{
    // The three buttons go off together, so that a second press cannot send another move before
    // the answer.
    enableButtons(false);
    send();
}

void DoubleOrNothingGameMediatorHarvale::onAnswered()
{
    // What was won is the player's already, whatever becomes of the call.
    if (std::exchange(_isCollecting, false))
        return end();
    auto game = pm->game();
    // The server may end the game with a win.
    bool isLost = game->status == "UserBusted";
    // With a stake of 100, a total of 200 is a win and becomes the next stake, while "UserBusted"
    // makes the stake 0. If neither holds, the call failed: the stake and the card stay as they
    // were.
    bool isWon = !isLost && game->status != "Init" && game->totalWinAmount > _stake;
    MachineRoom::setText(_view, "newsLabel", isLost ? "No luck this time" : isWon ? "Doubled!" : kFailed);
    if (isLost || isWon) {
        turnUp(_view->fishRaraClip("card"), game->playingCard - 1);
        ContainerUtils::updateSmartTextFieldNumber(_view, "winLabel", _stake = isLost ? 0 : game->totalWinAmount);
    }
    if (isWon)
        SlotSoundPlayer::instance()->playSound("WinMedium");
    // Once the game is no longer offered, the buttons stay off, and the delay leaves the card and
    // the news in sight before the end.
    if (isOffered())
        enableButtons(true);
    else
        invokeLaterInRoom({this, &DoubleOrNothingGameMediatorHarvale::end}, 1800);
}

void DoubleOrNothingGameMediatorHarvale::end()
{
    // The listener is removed and _done emptied before the callback, which ends the poker and must
    // not find this game still attached.
    pm->answered->remove(this, &DoubleOrNothingGameMediatorHarvale::onAnswered);
    _view = nullptr;
    _buttons = nullptr;
    std::exchange(_done, nullptr)(_stake);
}
