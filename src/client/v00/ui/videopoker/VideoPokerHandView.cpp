/*
 * Shows one hand of a board with several, from revealing its cards to showing its win or dimming
 * it. The board queues the task from getOnDealResponseArrivesTask and calls showOnNoWin only after
 * it has run, because the visible result clip is what tells that the hand has won. Holding starts
 * in the main hand, and the other hands receive copies of the held cards by position.
 */
#include "v00/ui/videopoker/VideoPokerHandView.h"

#include "common/gui/ContainerUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/table/TableView.h"
#include "v00/ui/videopoker/VideoPokerCardView.h"
#include "v00/ui/videopoker/VideoPokerCards.h"
#include "v00/ui/videopoker/VideoPokerGameBoard.h"
#include "v00/ui/videopoker/VideoPokerMainStage.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"

static constexpr double kLostHandAlpha = 0.45;

// The result is looked up inside _clip, which works because _clip is declared, and so initialised,
// before it.
VideoPokerHandView::VideoPokerHandView(
    Ref<RaraClip> gameBoard, int handIndex, bool isMainHand, Ref<VideoPokerHand> loginHand, int flipInterval)
    : _clip(TableView::part(gameBoard, Text("hand") + handIndex)), _result(TableView::part(_clip, "result")),
      _handIndex(handIndex), _isMainHand(isMainHand), _loginHand(loginHand), _flipInterval(flipInterval)
{
}

void VideoPokerHandView::init()
{
    // Only the main hand starts with the cards from the login. The others get none until cards are
    // held or drawn.
    _cards = createCards(_clip, _isMainHand ? _loginHand : nullptr, _isMainHand);
    _result->setVisible(false);
}

void VideoPokerHandView::destroy() { _cards = DestroyUtils::destroyAll(_cards); }

void VideoPokerHandView::reset(bool shouldDeal)
{
    _clip->setAlpha(1);
    _result->setVisible(false);
    for (auto card : _cards)
        card->reset(shouldDeal);
}

Ref<ITask> VideoPokerHandView::getOnDealResponseArrivesTask(Ref<VideoPokerDealResponse> response, bool isAfterDeal)
{
    auto steps = make<TaskSequence>();
    auto hands = response->dealData->hands;
    // A response may contain fewer hands than the board. The sequence then stays empty, and the
    // board can still append it.
    if (auto hand = _handIndex < hands->size() ? hands[_handIndex] : nullptr) {
        appendReveal(*steps, _cards, hand, _flipInterval);
        // A win after the deal isn't final yet, so it is shown only when no draws are left.
        if (!isAfterDeal && hand->winData)
            steps->appendMethod({this, &VideoPokerHandView::showWin, hand});
    }
    return steps;
}

void VideoPokerHandView::showWin(Ref<VideoPokerHand> hand)
{
    for (int position : winningPositionsOf(hand))
        _cards[position]->markWin();
    showPayoff(TableView::part(_result, "payoff"), hand->winData->payoff);
    ContainerUtils::updateSmartTextFieldNumber(_result, "amount", hand->winData->winAmount);
    _result->setVisible(true);
}

void VideoPokerHandView::showOnNoWin()
{
    if (!_result->visible() && !_isMainHand)
        _clip->setAlpha(kLostHandAlpha);
}

void VideoPokerHandView::onDrawsOver()
{
    for (auto card : _cards)
        card->onDrawsOver();
}

Ref<List<int>> VideoPokerHandView::getHeldCardIndices() const { return heldAmong(_cards); }

void VideoPokerHandView::holdAndAnnounce(int position)
{
    // The card is held before the hold is announced, so that listeners find the position among the
    // held ones.
    _cards[position]->hold(false);
    _cards[position]->announceHold();
}

void VideoPokerHandView::holdDeuces(Ref<VideoPokerHand> hand)
{
    for (int position : deucesOf(hand))
        holdAndAnnounce(position);
}

void VideoPokerHandView::showAutoHold(Ref<VideoPokerHand> hand)
{
    for (int position : winningPositionsOf(hand))
        holdAndAnnounce(position);
}

void VideoPokerHandView::unhold(bool byPlayer)
{
    for (auto card : _cards)
        card->unhold(byPlayer);
}

void VideoPokerHandView::revealAndHoldIndex(int position, Ref<VideoPokerCard> card)
{
    // The value is set first, so the hold applies to the copied card and not to the one before it.
    _cards[position]->setCardValue(card, false);
    _cards[position]->hold(false);
}

void VideoPokerHandView::hideIndex(int position) { _cards[position]->hide(); }
