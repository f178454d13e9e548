/*
 * Connects the controls and displays around the board with the room's model. The panels ask the
 * model what is bet and whether betting is allowed, and redraw when a room signal or the callback
 * given to followBets tells them to. Clicks go the other way, as calls to the model that complete,
 * hurry or repeat bets. The chosen chip stays in its panel, from which the board reads it when a
 * bet is placed. The information bar listens to the board's own signals, so the main stage must
 * already have its board when the bar processes its clip.
 */
#include "v00/ui/roulette/controls/RoulettePanels.h"

#include "OrvixEnvironment.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/NumberUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/roulette/RouletteRequests.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/common/InputDialog.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/roulette/controls/RouletteBoard.h"
#include "v00/ui/roulette/controls/RouletteResultHistoryEntryFactory.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/roulette/sound/RouletteSounds.h"
#include "v00/ui/table/ChipClipFactory.h"
#include "v00/ui/table/TableCountdown.h"

// The countdown ends this long before the server's, so that the last bets still arrive in time.
static constexpr int kBetLeadMs = 1500;
static constexpr int kRefusalMs = 2500;
static constexpr int kTickingSeconds = 5;

using Reason = RouletteCompleteBetReason;
using Status = RouletteGameStatus;

static Ref<RouletteSounds> sounds() { return RouletteSounds::instance; }

// ---- RouletteBetControlPanel ----

void RouletteBetControlPanel::processClip(Ref<RaraClip> mainClip)
{
    // Each button is bound to its position, which is also the position of its value in _amounts.
    for (int index = 0; auto clip : mainClip->fishClipsByIndex("chipButton"))
        _buttons.push_back(button(mainClip, clip->name(), {this, &RouletteBetControlPanel::select, index++}));
    signals()->betLevelChanged()->add(this, &RouletteBetControlPanel::takeAmounts);
    takeAmounts();
    followBets({this, &RouletteBetControlPanel::update});
}

void RouletteBetControlPanel::takeAmounts()
{
    // This is a copy, so sorting it leaves the model's list as it is.
    _amounts = model()->betAmounts() ? model()->betAmounts()->items() : std::vector<double>();
    std::ranges::sort(_amounts);
    // If there are more amounts than buttons, the largest are dropped: of six sorted amounts, five
    // buttons show the lowest five.
    _amounts.resize(std::min(_amounts.size(), _buttons.size()));
    // The old selection might lie beyond the end of the new list, which selectedAmount would then
    // read. The lowest chip is chosen instead.
    _selected = 0;
    for (size_t i = 0; i < _buttons.size(); ++i) {
        _buttons[i]->setVisible(i < _amounts.size());
        if (i < _amounts.size())
            ChipClipFactory::instance->dress(part(_buttons[i]->raraClip(), "chip"), _amounts[i]);
    }
}

void RouletteBetControlPanel::select(int index)
{
    sounds()->playButtonRole("ChipSelected");
    _selected = size_t(index);
    update();
}

void RouletteBetControlPanel::update()
{
    // Compares with the button's real state and not with the former selection, so a second click
    // on the chosen button leaves it pressed.
    for (size_t i = 0; i < _amounts.size(); ++i)
        if (_buttons[i]->pressed() != (i == _selected))
            _buttons[i]->setPressed(i == _selected);
}

// ---- RouletteTotalBetPanel ----

void RouletteTotalBetPanel::processClip(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "totalBetPanel");
    signals()->resultDisplayedOnScreen()->add(this, &RouletteTotalBetPanel::showWin);
    followBets({this, &RouletteTotalBetPanel::update});
}

void RouletteTotalBetPanel::update()
{
    ContainerUtils::updateSmartTextFieldNumber(_clip, "totalBetLabel", model()->totalBet());
}

void RouletteTotalBetPanel::showWin(Ref<RouletteGameData> gameData)
{
    // As update() doesn't touch this label, the win stays visible while the player bets in the
    // next game.
    ContainerUtils::updateSmartTextFieldNumber(_clip, "lastWinLabel", gameData->getAppUser()->winAmount());
}

// ---- RoulettePlayerBetArea ----

void RoulettePlayerBetArea::processClip(Ref<RaraClip> mainClip)
{
    _spinButton = button(mainClip, "spinButton", {this, &RoulettePlayerBetArea::onSpinClicked});
    _hurryButton = button(mainClip, "hurryButton", {this, &RoulettePlayerBetArea::onHurryClicked});
    _countdown = own(make<TableCountdown>(), part(mainClip, "countdown"));
    _countdown->ticked->add(this, &RoulettePlayerBetArea::onTick);
    _countdown->elapsed->add(this, &RoulettePlayerBetArea::onTimeOver);
    followBets({this, &RoulettePlayerBetArea::update});
}

void RoulettePlayerBetArea::update()
{
    auto game = model()->currentGameData();
    bool canBet = model()->isBetPlacingAllowed();
    // The id makes the waiting end by itself: if the player waits in game 41, the condition is
    // false as soon as game 42 is current. The initial NaN equals no id, so it means that the
    // player isn't waiting.
    bool waits = model()->gameStatus() == Status::Playing && game->gameId == _awaitedGameId;
    _spinButton->setVisible(!waits);
    _hurryButton->setVisible(waits);
    enable(_spinButton, canBet && model()->totalBet() > 0);
    // The countdown also runs while the player waits for the others. A lastTimeToBet of 20000
    // makes it end at 18500, and a value of 0 means that there is no time to count down to.
    if ((canBet || waits) && game->lastTimeToBet > 0)
        _countdown->runUntil(game->lastTimeToBet - kBetLeadMs);
    else
        _countdown->stop();
}

void RoulettePlayerBetArea::onSpinClicked()
{
    sounds()->playButtonRole("Spin");
    // Set before the bets are completed, so that an update during the request already finds the
    // waiting state.
    _awaitedGameId = model()->currentGameData()->gameId;
    completeBets(Reason::UserAction);
}

void RoulettePlayerBetArea::onHurryClicked()
{
    sounds()->playButtonRole("HurryUp");
    // Ends the waiting state, so that update() hides the button and the game can't be hurried
    // twice. The spin button comes back, but stays disabled while betting is closed.
    _awaitedGameId = NaN;
    model()->hurryUpGame();
    update();
}

void RoulettePlayerBetArea::onTick(int secondsLeft)
{
    // The countdown may still run after the player has finished betting, and then it should be
    // silent.
    if (secondsLeft <= kTickingSeconds && model()->isBetPlacingAllowed())
        sounds()->playRole("Tick");
}

void RoulettePlayerBetArea::onTimeOver()
{
    // If the player has already clicked the spin button, betting is closed, and the bets must not
    // be completed a second time.
    if (model()->isBetPlacingAllowed())
        completeBets(Reason::GameTimeout);
}

void RoulettePlayerBetArea::completeBets(Ref<Reason> reason)
{
    model()->requestCompleteBets(reason);
    // The pulse that waits might be too late for the last chips.
    model()->scheduleNextPollOrBet();
}

// ---- RouletteInformationBar ----

void RouletteInformationBar::processClip(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "informationBar");
    auto board = RouletteRoomManager::instance->rouletteMainStage()->rouletteBoard();
    board->betPointedAt->add(this, &RouletteInformationBar::onBetPointedAt);
    board->limitReached->add(this, &RouletteInformationBar::onLimitReached);
    signals()->gameStatusChanged()->add(this, &RouletteInformationBar::sayStatus);
    signals()->betLevelChanged()->add(this, &RouletteInformationBar::sayStatus);
    signals()->noMoreBetsPlease()->add(this, &RouletteInformationBar::onBetsClosed);
    signals()->resultDisplayedOnScreen()->add(this, &RouletteInformationBar::onResult);
    sayStatus();
}

void RouletteInformationBar::say(Text label, Value value)
{
    // Cancels the return that onLimitReached has scheduled, which would otherwise replace a newer
    // message with the status.
    _return = clearTimeoutInRoom(_return);
    // The frame is changed before the value is set, because not all frames have the label.
    _clip->gotoAndStop(label);
    if (!value.isNull())
        ContainerUtils::updateSmartTextFieldWithSingleParam(_clip, "valueLabel", value);
}

void RouletteInformationBar::sayStatus()
{
    say(model()->isBetPlacingAllowed()                 ? "#PlaceYourBets"
            : model()->gameStatus() == Status::Pending ? "#NextGame"
                                                       : "#NoMoreBets");
}

void RouletteInformationBar::onBetsClosed(Ref<Reason> reason)
{
    say(reason == Reason::UserAction ? "#WaitingForOthers" : "#NoMoreBets");
}

void RouletteInformationBar::onBetPointedAt(Text hint)
{
    // A null hint means that the finger has left the spot. While betting is closed the current
    // message stays, so that "#Win", for example, isn't replaced.
    if (hint)
        say("#Hint", hint);
    else if (model()->isBetPlacingAllowed())
        sayStatus();
}

void RouletteInformationBar::onLimitReached()
{
    say("#Limit", NumberFormatUtils::formatNumber(model()->maxTotalBetInGame()));
    // Must follow say(), which would cancel it. Another refusal within the 2500 ms starts the wait
    // again.
    _return = invokeLaterInRoom({this, &RouletteInformationBar::sayStatus}, kRefusalMs);
}

void RouletteInformationBar::onResult(Ref<RouletteGameData> gameData)
{
    // Without a win, only a player who has bet is told so. The others just read that the next game
    // is coming.
    if (double win = gameData->getAppUser()->winAmount(); win > 0)
        say("#Win", NumberFormatUtils::formatNumber(win));
    else
        say(model()->totalBet() > 0 ? "#NoWin" : "#NextGame");
}

// ---- RepeatBetPromptPanel ----

void RepeatBetPromptPanel::processClip(Ref<RaraClip> mainClip)
{
    _button = button(mainClip, "repeatButton", {this, &RepeatBetPromptPanel::repeat});
    followBets({this, &RepeatBetPromptPanel::update});
}

bool RepeatBetPromptPanel::canRepeat() const
{
    double last = model()->getLastGameTotalBet();
    // isBetPossible returns a refusal, so the negation means that the bet can be placed. It gets
    // the former total because the bets are repeated together.
    return model()->isBetPlacingAllowed() && model()->totalBet() == 0 && last > 0 && !model()->isBetPossible(last);
}

void RepeatBetPromptPanel::update()
{
    _button->setVisible(canRepeat());
    ContainerUtils::updateSmartTextFieldNumber(_button->raraClip(), "amountLabel", model()->getLastGameTotalBet());
}

void RepeatBetPromptPanel::repeat()
{
    // The state may have changed since the button was last updated.
    if (!canRepeat())
        return;
    sounds()->playButtonRole("ChipPlaced");
    model()->repeatBets();
}

// ---- The history ----

void RouletteResultHistoryPanel::processClip(Ref<RaraClip> mainClip)
{
    _holders = part(mainClip, "history")->fishClipsByIndex("entry");
    signals()->betLevelChanged()->add(this, &RouletteResultHistoryPanel::takeNumbers);
    signals()->resultDisplayedOnScreen()->add(this, &RouletteResultHistoryPanel::onResult);
    takeNumbers();
}

void RouletteResultHistoryPanel::takeNumbers()
{
    auto numbers = model()->previousWinningNumbers();
    _numbers = numbers ? numbers->items() : std::vector<int>();
    show();
}

void RouletteResultHistoryPanel::onResult(Ref<RouletteGameData> gameData)
{
    _numbers.push_back(gameData->winningNumber);
    show();
}

void RouletteResultHistoryPanel::show()
{
    // The oldest numbers are at the front, so they go first: with 12 numbers and 10 holders, the
    // first two are erased.
    if (std::ssize(_numbers) > _holders->size())
        _numbers.erase(_numbers.begin(), _numbers.end() - _holders->size());
    // Runs backwards through the numbers. With {7, 0, 32}, "entry0" gets 32, "entry1" gets 0 and
    // "entry2" gets 7. Holders that are left over stay empty.
    for (auto number = _numbers.rbegin(); auto holder : _holders) {
        GuiUtils::removeAll(holder);
        if (number != _numbers.rend())
            holder->addChild(RouletteResultHistoryEntryFactory::instance->create(*number++));
    }
}

// ---- RouletteDevDataArea ----

void RouletteDevDataArea::processClip(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "devDataArea");
    _clip->setVisible(ApplicationPm::instance->isTestPlayer());
    // The button needs both conditions: it lies in the clip that only test players see, and it is
    // hidden in production even from them.
    button(_clip, "overrideButton", {this, &RouletteDevDataArea::askForNumber})
        ->setVisible(OrvixEnvironment::isNotInProduction());
}

void RouletteDevDataArea::update(Ref<RouletteGameData> gameData)
{
    if (_clip->visible())
        ContainerUtils::updateSmartTextField(_clip, "dataLabel",
            Text("Game ") + gameData->gameId + ", " + gameData->gameStatus->name() + ", revision "
                + gameData->betRevision);
}

void RouletteDevDataArea::askForNumber()
{
    InputDialog::showDialogNumeric("The next winning number", "", {this, &RouletteDevDataArea::overrideNumber});
}

void RouletteDevDataArea::overrideNumber(Text number)
{
    // Input that isn't a number gives -1 and is dropped, while 0 is a valid number. The dialog may
    // be answered after the room has gone, hence the check of the model.
    if (int parsed = NumberUtils::parseInt(number.trim(), -1); parsed >= 0 && model())
        model()->setOverrideWinningNumber(parsed);
}

// ---- RouletteChangeBetLevelButton ----

RouletteChangeBetLevelButton::RouletteChangeBetLevelButton() : TableBetLevelButton(RouletteRoomPm::instance) {}

void RouletteChangeBetLevelButton::processClip(Ref<RaraClip> mainClip)
{
    // The call must name the base class. The overriding process() calls this method, so an
    // unqualified call would never end.
    TableBetLevelButton::process(mainClip);
    RouletteView::followBets({this, &RouletteChangeBetLevelButton::update});
}

// The level can be changed only while no bets are placed.
void RouletteChangeBetLevelButton::update() { setEnabled(RouletteRoomPm::instance->totalBet() == 0); }
