#include "v00/ui/videopoker/VideoPokerGameBoard.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/TouchHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "platform/tween/Tween.h"
#include "pm/PiggyBankPm.h"
#include "runtime/Turn.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/videopoker/VideoPokerCardView.h"
#include "v00/ui/videopoker/VideoPokerControls.h"
#include "v00/ui/videopoker/VideoPokerHandView.h"
#include "v00/ui/videopoker/VideoPokerMainStage.h"
#include "v00/ui/videopoker/VideoPokerRoomManager.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"
#include "v00/ui/videopoker/VideoPokerSounds.h"

static constexpr int kCardCount = VideoPokerGameBoardBase::CARD_COUNT_ON_BOARD;
// In seconds: until a turning card is seen edge-on.
static constexpr double kHalfTurnTime = 0.06;
static constexpr double kLostHandAlpha = 0.45;
// In total bets.
static constexpr double kMediumWin = 3, kBigWin = 15;

using CardViews = List<Ref<VideoPokerCardView>>;

static Ref<VideoPokerRoomPm> model() { return VideoPokerRoomPm::instance; }
static Ref<VideoPokerSounds> sounds() { return VideoPokerSounds::instance; }

static Ref<RaraClip> requiredClip(const Ref<RaraClip>& parent, const Text& name)
{
    auto clip = parent->fishRaraClip(name);
    if (!clip)
        throw Error("The art of this video poker room has no '" + name + "'");
    return clip;
}

// ---- Five cards ----

static Ref<CardViews> createCards(const Ref<RaraClip>& parent, const Ref<VideoPokerHand>& hand, bool isMainHand)
{
    auto cards = make<CardViews>();
    for (int position = 0; position < kCardCount; ++position) {
        cards->push(make<VideoPokerCardView>(parent, position));
        cards->last()->init(hand ? hand->getCardAtIndex(position) : nullptr,
            model()->loginResponse()->drawRoundsLeft() > 0, isMainHand);
    }
    return cards;
}

static Ref<List<int>> heldAmong(const Ref<CardViews>& cards)
{
    auto held = make<List<int>>();
    for (int position = 0; position < kCardCount; ++position)
        if (cards[position]->isHeld())
            held->push(position);
    return held;
}

// A held card is replaced too if the server has another there: it may have begun a game that nobody here heard of.
static void appendReveal(
    TaskSequence& steps, const Ref<CardViews>& cards, const Ref<VideoPokerHand>& hand, int interval)
{
    for (int position = 0; position < kCardCount; ++position) {
        auto card = hand->getCardAtIndex(position);
        if (!card || cards[position]->keeps(card))
            continue;
        steps.appendMethod({cards[position], &VideoPokerCardView::setCardValue, card, true});
        steps.appendFrameDelay(interval);
    }
}

static std::vector<int> deucesOf(const Ref<VideoPokerHand>& hand)
{
    std::vector<int> positions;
    for (int position = 0; hand && position < kCardCount; ++position)
        if (auto card = hand->getCardAtIndex(position); card && card->rank == VideoPokerCardRank::Two)
            positions.push_back(position);
    return positions;
}

static std::vector<int> winningPositionsOf(const Ref<VideoPokerHand>& hand)
{
    std::vector<int> positions;
    if (hand && hand->winData && hand->winData->cardIndices)
        for (int position : hand->winData->cardIndices)
            if (position >= 0 && position < kCardCount)
                positions.push_back(position);
    return positions;
}

// Hidden for one that the art has no name for.
static void showPayoff(const Ref<RaraClip>& clip, const Ref<VideoPokerPayoff>& payoff)
{
    bool isKnown = payoff && clip->hasLabel("#" + payoff->name());
    if (isKnown)
        clip->gotoAndStop("#" + payoff->name());
    clip->setVisible(isKnown);
}

// ---- VideoPokerCardView ----

static Text labelOf(const Ref<VideoPokerCard>& card)
{
    if (!card || !card->rank || !card->suit)
        return "#Back";
    return "#" + card->suit->name() + "_" + (card->rank == VideoPokerCardRank::Ace ? 1 : card->rank->ordinal() + 2);
}

VideoPokerCardView::VideoPokerCardView(Ref<RaraClip> parent, int position)
    : _clip(requiredClip(parent, Text("card") + position)), _face(requiredClip(_clip, "face")), _position(position),
      _faceScale(_face->scaleX())
{
}

void VideoPokerCardView::init(Ref<VideoPokerCard> card, bool areDrawsOpen, bool isOfMainHand)
{
    _card = _shown = card;
    _face->gotoAndStop(labelOf(card));
    ContainerUtils::hideObject(_clip, "held");
    ContainerUtils::hideObject(_clip, "winFrame");
    if (!isOfMainHand)
        return;
    _canBeHeld = areDrawsOpen;
    _touch = make<TouchHelper>(_clip);
    _touch->clicked()->add({this, &VideoPokerCardView::onTapped});
    model()->signals->allCardsRevealed()->add({this, &VideoPokerCardView::onPlayersTurn});
    model()->signals->dealFailed()->add({this, &VideoPokerCardView::onDealFailed});
}

void VideoPokerCardView::destroy()
{
    _turn = DestroyUtils::destroy(_turn);
    _touch = DestroyUtils::destroy(_touch);
}

void VideoPokerCardView::reset(bool shouldDeal)
{
    _canBeHeld = false;
    ContainerUtils::hideObject(_clip, "winFrame");
    if (shouldDeal || !_isHeld)
        hide();
}

void VideoPokerCardView::hide()
{
    unhold(false);
    turnTo(nullptr);
}

void VideoPokerCardView::setCardValue(Ref<VideoPokerCard> card, bool withSound)
{
    unhold(false);
    turnTo(_card = card);
    if (withSound)
        sounds()->CardFlip->play();
}

bool VideoPokerCardView::keeps(Ref<VideoPokerCard> card) const { return _isHeld && labelOf(card) == labelOf(_card); }

void VideoPokerCardView::turnTo(Ref<VideoPokerCard> card)
{
    if (std::exchange(_shown, card) == card)
        return;
    DestroyUtils::destroy(_turn);
    _turn = Tween::to(_face, kHalfTurnTime, {{"scaleX", _faceScale / 100}}, {Easing::sineIn});
    _turn->completed->add({this, &VideoPokerCardView::finishTurn});
}

void VideoPokerCardView::finishTurn()
{
    _face->gotoAndStop(labelOf(_shown));
    _turn = Tween::to(_face, kHalfTurnTime, {{"scaleX", _faceScale}}, {Easing::sineOut});
}

void VideoPokerCardView::hold(bool byPlayer) { setHeld(true, byPlayer); }
void VideoPokerCardView::unhold(bool byPlayer) { setHeld(false, byPlayer); }

void VideoPokerCardView::setHeld(bool held, bool byPlayer)
{
    if (std::exchange(_isHeld, held) == held)
        return;
    ContainerUtils::setVisible(_clip, "held", held);
    if (!byPlayer)
        return;
    (held ? sounds()->Hold : sounds()->Unhold)->play();
    announceHold();
}

void VideoPokerCardView::announceHold()
{
    model()->signals->cardHoldStatusChanged()->dispatch(
        make<Record>(std::initializer_list<Record::Entry>{{"isHeld", _isHeld}, {"index", _position}, {"card", _card}}));
}

void VideoPokerCardView::markWin() { ContainerUtils::setVisible(_clip, "winFrame", true); }

void VideoPokerCardView::onTapped()
{
    if (_canBeHeld)
        setHeld(!_isHeld, true);
}

void VideoPokerCardView::onPlayersTurn() { _canBeHeld = !model()->shouldDeal(); }

void VideoPokerCardView::onDealFailed()
{
    onPlayersTurn();
    if (_canBeHeld)
        turnTo(_card);
}

// ---- VideoPokerHandView ----

VideoPokerHandView::VideoPokerHandView(
    Ref<RaraClip> gameBoard, int handIndex, bool isMainHand, Ref<VideoPokerHand> loginHand, int flipInterval)
    : _clip(requiredClip(gameBoard, Text("hand") + handIndex)), _result(requiredClip(_clip, "result")),
      _handIndex(handIndex), _isMainHand(isMainHand), _loginHand(loginHand), _flipInterval(flipInterval)
{
}

void VideoPokerHandView::init()
{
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
    if (auto hand = _handIndex < hands->size() ? hands[_handIndex] : nullptr) {
        appendReveal(*steps, _cards, hand, _flipInterval);
        if (!isAfterDeal && hand->winData)
            steps->appendMethod({this, &VideoPokerHandView::showWin, hand});
    }
    return steps;
}

void VideoPokerHandView::showWin(Ref<VideoPokerHand> hand)
{
    for (int position : winningPositionsOf(hand))
        _cards[position]->markWin();
    showPayoff(requiredClip(_result, "payoff"), hand->winData->payoff);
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
    _cards[position]->setCardValue(card, false);
    _cards[position]->hold(false);
}

void VideoPokerHandView::hideIndex(int position) { _cards[position]->hide(); }

// ---- What both boards do ----

Ref<VideoPokerWinScale> VideoPokerWinScale::compute(double winAmount, double totalBet)
{
    if (!(winAmount > 0))
        return None;
    return winAmount >= kBigWin * totalBet ? Big : winAmount >= kMediumWin * totalBet ? Medium : Low;
}

void VideoPokerProcessMetaFeaturesTask::executeImpl(Ref<ExecutionContext>)
{
    if (auto piggyBanks = PiggyBankPm::instance)
        piggyBanks->updateOnResponse(_response->piggyBanks);
    dispatchComplete();
}

Ref<RaraClip> VideoPokerGameBoardBase::initBoard(Ref<RaraClip> mainClip)
{
    auto manager = VideoPokerRoomManager::instance;
    auto board = requiredClip(mainClip, "gameBoard");
    flipInterval = board->getClientProperty("flipInterval").toInt();
    shouldHoldDeuces = manager->hasDeucesWild();
    shouldDeal = model()->loginResponse()->drawRoundsLeft() == 0;
    model()->signals->dealResponseArrived()->add({this, &VideoPokerGameBoardBase::onDealResponseArrived});
    manager->videoPokerMainStage()->dealButton()->clicked->add({this, &VideoPokerGameBoardBase::onDealButtonClicked});
    return board;
}

void VideoPokerGameBoardBase::destroy()
{
    if (auto presentation = std::exchange(_presentation, nullptr)) {
        // Which reaches the steps of a hand too.
        presentation->cancel();
        presentation->destroy();
    }
    dealData = nullptr;
}

void VideoPokerGameBoardBase::onDealResponseArrived(Ref<VideoPokerDealResponse> response)
{
    dealData = response->dealData;
    _presentation = make<TaskSequence>();
    // The controls wait for its end.
    _presentation->setSkipsFailures(true);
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
    _winMessage = requiredClip(board, "winMessage");
    _winMessage->setVisible(false);
    if (!shouldDeal)
        autoHold(hand, false);
}

void VideoPokerGameBoard::destroy()
{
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
    if (notifyAspect<"VideoPokerGameBoard.createLevelUpTask">(this))
        return replacedResult<Ref<ITask>>();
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
    shouldDeal = isGameOver();
    if (shouldDeal)
        for (auto card : _cards)
            card->onDrawsOver();
}

// ---- Several hands ----

void VideoPokerGameBoard_MultipleHands::initFromRaraClip(Ref<RaraClip> mainClip)
{
    auto board = initBoard(mainClip);
    model()->signals->cardHoldStatusChanged()->add({this, &VideoPokerGameBoard_MultipleHands::onCardHoldStatusChanged});
    auto hand = model()->loginResponse()->mainHand();
    _hands = make<List<Ref<VideoPokerHandView>>>();
    for (int index = 0; index < std::max(model()->resultHandCount(), 1); ++index) {
        _hands->push(make<VideoPokerHandView>(board, index, index == 0, hand, flipInterval));
        _hands->last()->init();
    }
    for (auto unused : ContainerUtils::fishClipsByIndex(board, "hand", _hands->size()))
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
    for (auto hand : _hands->slice(1))
        if (change->get("isHeld").toBoolean())
            hand->revealAndHoldIndex(position, change->get("card").as<VideoPokerCard>());
        else
            hand->hideIndex(position);
}

Ref<ITask> VideoPokerGameBoard_MultipleHands::createLevelUpTask()
{
    if (notifyAspect<"VideoPokerGameBoard_MultipleHands.createLevelUpTask">(this))
        return replacedResult<Ref<ITask>>();
    return VideoPokerGameBoardBase::createLevelUpTask();
}

void VideoPokerGameBoard_MultipleHands::appendSteps(Ref<TaskSequence> steps, Ref<VideoPokerDealResponse> response)
{
    using Board = VideoPokerGameBoard_MultipleHands;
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
    auto held = getHeldCardIndices();
    for (int position = 0; position < kCardCount; ++position)
        if (!held->contains(position))
            for (auto hand : _hands->slice(1))
                hand->hideIndex(position);
}

void VideoPokerGameBoard_MultipleHands::autoHold(Ref<VideoPokerHand> hand, bool withSound)
{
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
