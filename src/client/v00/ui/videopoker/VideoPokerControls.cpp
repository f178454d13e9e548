/*
 * Runs the deal button, the bet panel, the win display and the pay table, which work together
 * through the signals of the room's model. A deal request clears the last win and the highlighted
 * row. Once the cards are revealed or the deal has failed, the deal button is enabled again, and
 * the bet buttons too if the next step is a new deal. A changed bet is stored in the model before
 * it is announced, and the pay table then reads it from there.
 */
#include "v00/ui/videopoker/VideoPokerControls.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/videopoker/VideoPokerGameBoard.h"
#include "v00/ui/videopoker/VideoPokerMainStage.h"
#include "v00/ui/videopoker/VideoPokerRoomManager.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"
#include "v00/ui/videopoker/VideoPokerSounds.h"

static constexpr double kTickUpSeconds = 0.5;

static Ref<VideoPokerRoomPm> model() { return VideoPokerRoomPm::instance; }

static void onPlayersTurn(const Function<void()>& listener)
{
    // Both signals are needed: after a failed request no cards are revealed, and the controls
    // would otherwise stay disabled.
    model()->signals->allCardsRevealed()->add(listener);
    model()->signals->dealFailed()->add(listener);
}

// ---- VideoPokerDealButton ----

void VideoPokerDealButton::initFromRaraClip(Ref<RaraClip> mainClip)
{
    _button = mainClip->fishSmartButton("dealButton");
    _button->clicked()->add(this, &VideoPokerDealButton::onClicked);
    onPlayersTurn({this, &VideoPokerDealButton::offerNextStep});
    offerNextStep();
}

void VideoPokerDealButton::setEnabled(bool enabled) { _button->setEnabled(enabled); }

void VideoPokerDealButton::offerNextStep()
{
    setEnabled(true);
    _button->raraClip()->fishRaraClip("caption")->gotoAndStop(model()->shouldDeal() ? "#Deal" : "#Draw");
}

void VideoPokerDealButton::onClicked()
{
    VideoPokerSounds::instance->DealButtonClick->play();
    clicked->dispatch();
    auto board = VideoPokerRoomManager::instance->videoPokerMainStage()->gameBoard();
    // The held positions are collected before the request is dispatched, so listeners that reset
    // the cards can't alter them.
    model()->signals->dealRequest()->dispatch(board->getHeldCardIndices());
}

void VideoPokerDealButton::destroy()
{
    _button = DestroyUtils::destroy(_button);
    clicked->removeAll();
}

// ---- VideoPokerBetControlPanel ----

void VideoPokerBetControlPanel::initFromRaraClip(Ref<RaraClip> mainClip)
{
    _clip = mainClip->fishRaraClip("betPanel");
    _downButton = _clip->fishSmartButton("betDownButton");
    _upButton = _clip->fishSmartButton("betUpButton");
    _downButton->clicked()->add(this, &VideoPokerBetControlPanel::step, -1);
    _upButton->clicked()->add(this, &VideoPokerBetControlPanel::step, 1);
    onPlayersTurn({this, &VideoPokerBetControlPanel::enableBetweenGames});
    setBetIndex(model()->initialBetIndex());
    enableBetweenGames();
}

void VideoPokerBetControlPanel::enableBetweenGames() { setEnabled(model()->shouldDeal()); }

void VideoPokerBetControlPanel::setEnabled(bool enabled)
{
    // The wish is remembered apart from the buttons' states, so that setBetIndex() can apply it
    // again to a new index. With four amounts, index 3 disables the up button even while the panel
    // is enabled.
    _enabled = enabled;
    _downButton->setEnabled(enabled && _index > 0);
    _upButton->setEnabled(enabled && _index < model()->betAmounts()->size() - 1);
}

void VideoPokerBetControlPanel::setBetIndex(int index)
{
    auto amounts = model()->betAmounts();
    // There must be at least one amount, or the upper bound would be -1 and below the lower one.
    _index = std::clamp(index, 0, amounts->size() - 1);
    // The model comes before the signal, because the listeners of betChanged compute from its
    // current bet.
    model()->updateBetAmount(amounts[_index]);
    ContainerUtils::updateSmartTextFieldNumber(_clip, "betAmount", amounts[_index]);
    setEnabled(_enabled);
    model()->signals->betChanged()->dispatch();
}

void VideoPokerBetControlPanel::step(int by)
{
    auto sounds = VideoPokerSounds::instance;
    (by > 0 ? sounds->BetUp : sounds->BetDown)->play();
    setBetIndex(_index + by);
}

void VideoPokerBetControlPanel::destroy()
{
    _downButton = DestroyUtils::destroy(_downButton);
    _upButton = DestroyUtils::destroy(_upButton);
    _clip = nullptr;
}

// ---- VideoPokerWinPanel ----

void VideoPokerWinPanel::initFromRaraClip(Ref<RaraClip> mainClip)
{
    _clip = mainClip->fishRaraClip("winPanel");
    model()->signals->dealRequest()->add(this, &VideoPokerWinPanel::clear);
    clear();
}

void VideoPokerWinPanel::clear()
{
    // The count has to end before the field is emptied, or it would go on writing numbers into it.
    _tickUp = DestroyUtils::destroy(_tickUp);
    ContainerUtils::updateSmartTextField(_clip, "winAmount", "");
}

void VideoPokerWinPanel::showWin(double amount)
{
    // A count still running for an earlier win would write to the same field as the new one.
    DestroyUtils::destroy(_tickUp);
    auto field = ContainerUtils::updateSmartTextFieldNumber(_clip, "winAmount", 0);
    _tickUp = GuiUtils::tickUpNumber(field, kTickUpSeconds, 0, amount);
}

void VideoPokerWinPanel::destroy()
{
    _tickUp = DestroyUtils::destroy(_tickUp);
    _clip = nullptr;
}

// ---- VideoPokerPayTable ----

static std::vector<Ref<VideoPokerPayTableEntry>> knownEntries()
{
    // Entries without a payoff are skipped. Row i belongs to entry i of this list wherever it is
    // used, so the filter and the order must stay the same for all callers.
    return allIn(model()->payTableEntries(), [](auto& entry) { return bool(entry.payoff); })->items();
}

void VideoPokerPayTable::initFromRaraClip(Ref<RaraClip> mainClip)
{
    auto entries = knownEntries();
    _rows = mainClip->fishRaraClip("payTable")->fishClipsByIndex("row");
    // Rows without an entry are hidden and removed from the end: of nine rows with seven entries,
    // the last two go. The loops over `_rows` can then index the entries without a check.
    while (_rows->size() > std::ssize(entries))
        _rows->pop()->setVisible(false);
    for (size_t i = 0; auto row : _rows) {
        auto& entry = *entries[i++];
        row->fishRaraClip("payoff")->gotoAndStopIfExists("#" + entry.payoff->name());
        ContainerUtils::updateSmartTextField(row, "multiplier", "x" + Text::of(entry.multiplier));
    }

    auto signals = model()->signals;
    signals->betChanged()->add(this, &VideoPokerPayTable::showAmounts);
    signals->dealRequest()->add(this, &VideoPokerPayTable::clearHighlight);
    signals->allCardsRevealed()->add(this, &VideoPokerPayTable::highlightMainHand);
    // The bet may have been announced before this table was listening, so the amounts are filled
    // in once here.
    showAmounts();
    clearHighlight();
}

void VideoPokerPayTable::showAmounts()
{
    auto entries = knownEntries();
    // The amounts are for a single hand: a total bet of 50 on 10 hands is 5 each, so a multiplier
    // of 9 shows 45. The lower limit of 1 avoids dividing by zero hands.
    double betOfHand = model()->currentTotalBet() / std::max(model()->resultHandCount(), 1);
    for (size_t i = 0; auto row : _rows)
        ContainerUtils::updateSmartTextFieldNumber(row, "amount", entries[i++]->multiplier * betOfHand);
}

void VideoPokerPayTable::highlightMainHand()
{
    auto entries = knownEntries();
    auto win = model()->dealResponse()->dealData->getMainHand()->winData;
    // Without a win the comparison is skipped and every row loses its highlight.
    for (size_t i = 0; auto row : _rows)
        ContainerUtils::setVisible(row, "highlight", win && win->payoff == entries[i++]->payoff);
}

void VideoPokerPayTable::clearHighlight()
{
    for (auto row : _rows)
        ContainerUtils::hideObject(row, "highlight");
}

void VideoPokerPayTable::destroy() { _rows = nullptr; }
