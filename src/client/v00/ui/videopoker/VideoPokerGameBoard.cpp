/*
 * Turns each answer of the server to a deal or draw into a sequence of animation steps, for a
 * board with one hand or with several. The base class keeps the latest deal data, puts the
 * level-up task ahead of the board's own steps while draws remain, and ends with the piggy banks.
 * The last step of either board sets shouldDeal, which tells the next click on the deal button
 * whether a new game starts.
 */
#include "v00/ui/videopoker/VideoPokerGameBoard.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "pm/PiggyBankPm.h"
#include "runtime/Turn.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/table/TableView.h"
#include "v00/ui/videopoker/VideoPokerCardView.h"
#include "v00/ui/videopoker/VideoPokerCards.h"
#include "v00/ui/videopoker/VideoPokerControls.h"
#include "v00/ui/videopoker/VideoPokerHandView.h"
#include "v00/ui/videopoker/VideoPokerMainStage.h"
#include "v00/ui/videopoker/VideoPokerRoomManager.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"
#include "v00/ui/videopoker/VideoPokerSounds.h"

// In total bets.
static constexpr double kMediumWin = 3, kBigWin = 15;

static Ref<VideoPokerRoomPm> model() { return VideoPokerRoomPm::instance; }
static Ref<VideoPokerSounds> sounds() { return VideoPokerSounds::instance; }

// ---- What both boards do ----

Ref<VideoPokerWinScale> VideoPokerWinScale::compute(double winAmount, double totalBet)
{
    // The negated test makes NaN count as no win, along with zero and negative amounts.
    if (!(winAmount > 0))
        return None;
    // Both limits are inclusive. At a total bet of 10, a win of 29 is Low, 30 is Medium and 150 is
    // Big.
    return winAmount >= kBigWin * totalBet ? Big : winAmount >= kMediumWin * totalBet ? Medium : Low;
}

void VideoPokerProcessMetaFeaturesTask::executeImpl(Ref<ExecutionContext>)
{
    if (auto piggyBanks = PiggyBankPm::instance)
        piggyBanks->updateOnResponse(_response->piggyBanks);
    dispatchComplete();
}

// Needs the room manager's instance, the login response and the deal button, so the main stage has
// to build that button before it prepares the board.
Ref<RaraClip> VideoPokerGameBoardBase::initBoard(Ref<RaraClip> mainClip)
{
    auto manager = VideoPokerRoomManager::instance;
    auto board = TableView::part(mainClip, "gameBoard");
    flipInterval = board->getClientProperty("flipInterval").toInt();
    shouldHoldDeuces = manager->hasDeucesWild();
    // A player can log in with a game still running. With one draw round left this is false, and
    // the first click draws instead of dealing.
    shouldDeal = model()->loginResponse()->drawRoundsLeft() == 0;
    model()->signals->dealResponseArrived()->add(this, &VideoPokerGameBoardBase::onDealResponseArrived);
    manager->videoPokerMainStage()->dealButton()->clicked->add(this, &VideoPokerGameBoardBase::onDealButtonClicked);
    return board;
}

void VideoPokerGameBoardBase::destroy()
{
    // The field is emptied before the cancel, so code that the cancel triggers finds no
    // presentation here, and a second destroy skips this block.
    if (auto presentation = std::exchange(_presentation, nullptr)) {
        // Which reaches the steps of a hand too.
        presentation->cancel();
        presentation->destroy();
    }
    dealData = nullptr;
}

void VideoPokerGameBoardBase::onDealResponseArrived(Ref<VideoPokerDealResponse> response)
{
    // Stored first because isGameOver and the steps below read it.
    dealData = response->dealData;
    _presentation = make<TaskSequence>();
    // The controls wait for its end.
    _presentation->setSkipsFailures(true);
    // Rounds are left after a deal, so the level-up task then runs ahead of the cards. After the
    // last draw it is left out.
    if (!isGameOver())
        turn([&] { _presentation->appendTask(createLevelUpTask()); });
    appendSteps(_presentation, response);
    _presentation->appendTask(make<VideoPokerProcessMetaFeaturesTask>(response));
    _presentation->execute();
}

Ref<ITask> VideoPokerGameBoardBase::createLevelUpTask()
{
    return as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.levelUp.VideoPokerLevelUpTask"));
}

bool VideoPokerGameBoardBase::isGameOver() const { return dealData->drawRoundsLeft == 0; }

void VideoPokerGameBoardBase::announceCards()
{
    // The room manager answers this signal by refreshing the balance on display, so each board
    // sends it after its cards are turned up.
    if (model())
        model()->signals->allCardsRevealed()->dispatch();
}

void VideoPokerGameBoardBase::showOnWinPanel(double amount)
{
    VideoPokerRoomManager::instance->videoPokerMainStage()->winPanel()->showWin(amount);
}

void VideoPokerGameBoardBase::playWinSound(double amount)
{
    auto scale = VideoPokerWinScale::compute(amount, model()->currentTotalBet());
    if (scale == VideoPokerWinScale::Low)
        sounds()->LowWin->play();
    else if (scale == VideoPokerWinScale::Medium)
        sounds()->MediumWin->play();
    else if (scale == VideoPokerWinScale::Big)
        sounds()->BigWin->play();
}

// ---- One hand ----

void VideoPokerGameBoard::initFromRaraClip(Ref<RaraClip> mainClip)
{
    auto board = initBoard(mainClip);
    auto hand = model()->loginResponse()->mainHand();
    _cards = createCards(mainClip, hand, true);
    _winMessage = TableView::part(board, "winMessage");
    _winMessage->setVisible(false);
    // In a game that was under way at login, the suggested holds are restored without the sound.
    if (!shouldDeal)
        autoHold(hand, false);
}

void VideoPokerGameBoard::destroy()
{
    // The base class cancels the running steps first, since they work on the cards that are
    // destroyed next.
    VideoPokerGameBoardBase::destroy();
    _cards = DestroyUtils::destroyAll(_cards);
    _winMessage = nullptr;
}

Ref<List<int>> VideoPokerGameBoard::getHeldCardIndices() { return heldAmong(_cards); }

void VideoPokerGameBoard::onDealButtonClicked()
{
    for (auto card : _cards)
        card->reset(shouldDeal);
    _winMessage->setVisible(false);
}

Ref<ITask> VideoPokerGameBoard::createLevelUpTask()
{
    // A listener of this aspect can supply its own task, and the default is made only if none
    // does.
    if (auto replaced = notifyAspect<"VideoPokerGameBoard.createLevelUpTask", Ref<ITask>>(this))
        return *replaced;
    return VideoPokerGameBoardBase::createLevelUpTask();
}

void VideoPokerGameBoard::appendSteps(Ref<TaskSequence> steps, Ref<VideoPokerDealResponse>)
{
    appendReveal(*steps, _cards, dealData->getMainHand(), flipInterval);
    steps->appendMethod({this, &VideoPokerGameBoard::announceCards});
    steps->appendMethod({this, &VideoPokerGameBoard::markWinningCards});
    if (isGameOver())
        steps->appendMethod({this, &VideoPokerGameBoard::showResult});
    steps->appendMethod({this, &VideoPokerGameBoard::endStep});
}

void VideoPokerGameBoard::holdDeuces(Ref<VideoPokerHand> hand)
{
    if (shouldHoldDeuces)
        for (int position : deucesOf(hand))
            _cards[position]->hold(false);
}

void VideoPokerGameBoard::autoHold(Ref<VideoPokerHand> hand, bool withSound)
{
    holdDeuces(hand);
    for (int position : winningPositionsOf(hand))
        _cards[position]->hold(false);
    if (withSound)
        sounds()->AutoHold->play();
}

void VideoPokerGameBoard::markWinningCards()
{
    auto hand = dealData->getMainHand();
    // Comes before the check for a win, as wild Twos are held even in a hand that wins nothing.
    // After the last draw, showResult takes these holds off again.
    holdDeuces(hand);
    if (!hand->winData || !hand->winData->cardIndices)
        return;
    if (!isGameOver()) {
        autoHold(hand, true);
        return;
    }
    for (int position : winningPositionsOf(hand))
        _cards[position]->markWin();
}

void VideoPokerGameBoard::showResult()
{
    if (auto win = dealData->getMainHand()->winData) {
        showPayoff(_winMessage, win->payoff);
        showOnWinPanel(win->winAmount);
        playWinSound(win->winAmount);
    }
    for (auto card : _cards)
        card->unhold(false);
}

void VideoPokerGameBoard::endStep()
{
    // Changed only in the board's last step, so a click handler sees the old value until then. A
    // deal that leaves 1 round gives false, and the draw that leaves 0 gives true.
    shouldDeal = isGameOver();
    if (shouldDeal)
        for (auto card : _cards)
            card->onDrawsOver();
}

// ---- Several hands ----

void VideoPokerGameBoard_MultipleHands::initFromRaraClip(Ref<RaraClip> mainClip)
{
    auto board = initBoard(mainClip);
    // Connected before autoHold runs below, so that the other hands can follow the holds made
    // there.
    model()->signals->cardHoldStatusChanged()->add(this, &VideoPokerGameBoard_MultipleHands::onCardHoldStatusChanged);
    auto hand = model()->loginResponse()->mainHand();
    _hands = make<List<Ref<VideoPokerHandView>>>();
    // At least one hand is built even for a count of 0, because other methods use the first hand
    // without a check.
    for (int index = 0; index < std::max(model()->resultHandCount(), 1); ++index) {
        _hands->push(make<VideoPokerHandView>(board, index, index == 0, hand, flipInterval));
        _hands->last()->init();
    }
    // The art may contain more hands than are played. With three hands in play, the clips from
    // hand3 on are hidden.
    for (auto unused : board->fishClipsByIndex("hand", _hands->size()))
        unused->setVisible(false);
    if (!shouldDeal)
        autoHold(hand, false);
}

void VideoPokerGameBoard_MultipleHands::destroy()
{
    VideoPokerGameBoardBase::destroy();
    _hands = DestroyUtils::destroyAll(_hands);
}

Ref<List<int>> VideoPokerGameBoard_MultipleHands::getHeldCardIndices() { return _hands->first()->getHeldCardIndices(); }

void VideoPokerGameBoard_MultipleHands::onDealButtonClicked()
{
    for (auto hand : _hands)
        hand->reset(shouldDeal);
}

void VideoPokerGameBoard_MultipleHands::onCardHoldStatusChanged(Ref<Record> change)
{
    int position = change->get("index").toInt();
    // The slice skips the main hand, which holds its own cards. The others show a copy of the held
    // card, or lose it when the hold ends.
    for (auto hand : _hands->slice(1))
        if (change->get("isHeld").toBoolean())
            hand->revealAndHoldIndex(position, change->get("card").as<VideoPokerCard>());
        else
            hand->hideIndex(position);
}

Ref<ITask> VideoPokerGameBoard_MultipleHands::createLevelUpTask()
{
    if (auto replaced = notifyAspect<"VideoPokerGameBoard_MultipleHands.createLevelUpTask", Ref<ITask>>(this))
        return *replaced;
    return VideoPokerGameBoardBase::createLevelUpTask();
}

void VideoPokerGameBoard_MultipleHands::appendSteps(Ref<TaskSequence> steps, Ref<VideoPokerDealResponse> response)
{
    using Board = VideoPokerGameBoard_MultipleHands;
    // After a deal only the main hand is revealed. After the last draw all hands follow one
    // another, the main hand first.
    for (auto hand : isGameOver() ? _hands : _hands->slice(0, 1))
        steps->appendTask(hand->getOnDealResponseArrivesTask(response, !isGameOver()));
    if (isGameOver()) {
        steps->appendMethod({this, &Board::showResult});
    } else {
        steps->appendMethod({this, &Board::hideReplacedCards});
        steps->appendMethod({this, &Board::autoHold, dealData->getMainHand(), true});
    }
    steps->appendMethod({this, &Board::announceCards});
    steps->appendMethod({this, &Board::endStep});
}

// The server may answer a draw with a new game, in which the held cards are gone.
void VideoPokerGameBoard_MultipleHands::hideReplacedCards()
{
    // The held positions are read once, from the main hand. If 0 and 3 are held out of five,
    // positions 1, 2 and 4 are hidden in the other hands.
    auto held = getHeldCardIndices();
    for (int position = 0; position < kCardCount; ++position)
        if (!held->contains(position))
            for (auto hand : _hands->slice(1))
                hand->hideIndex(position);
}

void VideoPokerGameBoard_MultipleHands::autoHold(Ref<VideoPokerHand> hand, bool withSound)
{
    // Twos are held even without a win, but then the method returns below and plays no sound.
    if (shouldHoldDeuces)
        _hands->first()->holdDeuces(hand);
    if (!hand || !hand->winData)
        return;
    _hands->first()->showAutoHold(hand);
    if (withSound)
        sounds()->AutoHold->play();
}

void VideoPokerGameBoard_MultipleHands::showResult()
{
    if (dealData->hasAnyWin())
        showOnWinPanel(dealData->totalWinAmount());
    _hands->first()->unhold(false);
    // Relies on the reveal tasks having run, since a hand counts as lost if its result is still
    // hidden.
    for (auto hand : _hands)
        hand->showOnNoWin();
    playWinSound(dealData->totalWinAmount());
}

void VideoPokerGameBoard_MultipleHands::endStep()
{
    shouldDeal = isGameOver();
    if (shouldDeal)
        _hands->first()->onDrawsOver();
}
