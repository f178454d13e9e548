/*
 * Draws and animates what card tables share: hands, the betting countdown, messages and limits, a
 * data line for test players, and the chip rack. The views look up their clips in process() or
 * fillRack(), which has to come before anything is shown. In a hand, _cards leads and the clips
 * follow: a change is entered there first, then arrange() moves the views and showScore()
 * refreshes the label. Without animation, moves use the same tweens but complete them at once, so
 * both ways end in the same positions.
 */
#include "v00/ui/cards/CardTableViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/cards/CardTableRecords.h"
#include "data/lobby/TableRooms.h"
#include "data/table/TableRecords.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "v00/ui/cards/CardTablePm.h"
#include "v00/ui/cards/CardTableSignals.h"
#include "v00/ui/table/ChipClipFactory.h"
#include "v00/ui/table/TableSounds.h"

// ---- A hand ----

// In radians: as a card comes out of the shoe, and as one lies across.
static constexpr double kShoeAngle = 0.7, kSideways = -std::numbers::pi / 2;
static constexpr double kScaleInShoe = 0.7;
// 1.5 * 260 / 1000 = 0.39 seconds. The bet timer waits just as long before it fades in.
static constexpr double kSweepSeconds = 1.5 * CardHandView::FLIGHT_MILLIS / 1000;

CardHandView::CardHandView(Ref<RaraClip> mainClip, Ref<TableSounds> sounds, Text cardLinkage)
    : _mainClip(std::move(mainClip)), _sounds(std::move(sounds)), _cardLinkage(std::move(cardLinkage))
{
}

// Has to run before the first card is dealt, since dealing needs the holder. The hand is still
// empty here, so showScore() hides the score.
void CardHandView::process(Ref<RaraClip> clip)
{
    _clip = clip;
    _holder = part(clip, "cards");
    clip->setTouchable(false);
    showScore();
}

// A card without a suit keeps the look of a newly created clip, which is also what deal() shows
// for a card that lies face down.
Ref<RaraClip> CardHandView::createFace(Ref<TableCard> card)
{
    auto clip = GuiUtils::createClip(_cardLinkage);
    if (card->suit)
        part(clip, "realDeal")->gotoAndStop(card->faceLabel());
    return clip;
}

// The card joins _cards before arrange() runs, so the row already makes room for it. Its view
// starts at the shoe, small and tilted, and arrange() brings it to its place, upright and in full
// size. Without a record it stays face down until turnOver() supplies one.
void CardHandView::deal(Ref<TableCard> card, bool animate, bool sideways)
{
    auto view = make<Container>();
    view->setName("card");
    _cards.push_back({card, view, sideways});
    view->addChild(GuiUtils::createClip(_cardLinkage));
    view->setRotation(kShoeAngle);
    view->setScaleX(kScaleInShoe);
    view->setScaleY(kScaleInShoe);
    GuiUtils::addChildAtLocation(_holder, view, GuiUtils::convertPoint(part(_mainClip, "shoe"), _holder));
    arrange(animate);
    if (animate)
        _sounds->playRoleCyclic("DealCard");
    // The turn starts after 260 - 180 / 2 = 170 ms. It is edge-on after 260 ms, just as the flight
    // ends, and finished after 350 ms.
    if (card)
        showFace(view, card, animate, FLIGHT_MILLIS - TURN_MILLIS / 2);
}

// The index must be below count(). The record is stored first because showFace() leads to
// showScore(), which reads it. With animation, cardAt() returns the new card at once, while this
// call refreshes the score only at the middle of the turn.
void CardHandView::turnOver(int index, Ref<TableCard> card, bool animate)
{
    _cards[size_t(index)].card = card;
    if (animate)
        _sounds->playRole("TurnCard");
    showFace(_cards[size_t(index)].view, card, animate, 0);
}

// Turns a card by narrowing the old side to nothing, swapping the clips while it is edge-on, and
// widening the new side. Each half takes 180 / 2000 = 0.09 seconds.
void CardHandView::showFace(Ref<Container> view, Ref<TableCard> card, bool animate, int delay)
{
    auto face = createFace(card);
    if (!animate) {
        GuiUtils::removeAllAndSet(view, face);
        return showScore();
    }
    const double half = TURN_MILLIS / 2000.;
    // Scales the clip inside the view, not the view itself, whose scale arrange() may be tweening
    // at the same time.
    auto edgeOn = Tween::to(view->getChildAt(0), half, {{"scaleX", 0}}, {Easing::sineIn})->delay(delay / 1000.);
    edgeOn->completed->add(this, [this, view, face, half] {
        face->setScaleX(0);
        GuiUtils::removeAllAndSet(view, face);
        Tween::to(face, half, {{"scaleX", 1}}, {Easing::sineOut});
        showScore();
    });
}

// The hand must not be empty. The view changes its parent at the same point of the screen and
// flies on from there. Both hands are arranged anew because both rows have changed their length,
// and both scores because their cards have.
void CardHandView::passLastCardTo(Ref<CardHandView> other, bool animate)
{
    Card card = _cards.back();
    _cards.pop_back();
    other->_cards.push_back(card);
    GuiUtils::addChildAtLocation(other->_holder, card.view, GuiUtils::convertPoint(card.view, other->_holder));
    for (auto& hand : {Ref(this), other}) {
        hand->arrange(animate);
        hand->showScore();
    }
}

// In a row around the holder's middle, or with "firstX" from there on; a long row is pushed together.
void CardHandView::arrange(bool animate)
{
    // At least one gap, so that a hand with a single card doesn't divide by zero.
    double gaps = std::max(count() - 1, 1), width = _holder->getClientProperty("width").toNumber();
    // With a pitch of 30, a width of 100 and five cards, the four gaps shrink to 25. Without
    // "firstX" the cards then lie at -50, -25, 0, 25 and 50.
    double pitch = std::min(_holder->getClientProperty("pitch").toNumber(), width / gaps);
    double first = _holder->getClientProperty("firstX", -pitch * (count() - 1) / 2).toNumber();
    for (int i = 0; auto& card : _cards) {
        double x = first + pitch * i++;
        // A sideways card still uses up its position in the row, so the cards after it don't move
        // up.
        if (card.isSideways)
            x = _holder->getClientProperty("sidewaysX", x).toNumber();
        // A card may still be flying to its earlier place, and two tweens would pull it in
        // different directions.
        Playing::killTweensOf(card.view);
        auto move = Tween::to(card.view, FLIGHT_MILLIS / 1000.,
            {{"x", x}, {"y", 0}, {"rotation", card.isSideways ? kSideways : 0}, {"scaleX", 1}, {"scaleY", 1}});
        if (!animate)
            move->complete();
    }
}

void CardHandView::sweep(bool animate)
{
    // Empties the hand before the cards start to fly, so count() is 0 at once, new cards can be
    // dealt meanwhile, and showScore() below hides the score.
    for (auto& card : std::exchange(_cards, {})) {
        Playing::killTweensOf(card.view);
        // The hand itself may move back to its place meanwhile.
        auto layer = part(_mainClip, "flights");
        GuiUtils::addChildAtLocation(layer, card.view, GuiUtils::convertPoint(card.view, layer));
        Point goal = GuiUtils::convertPoint(part(_mainClip, "discards"), layer);
        auto move = Tween::to(card.view, kSweepSeconds,
            {{"x", goal.x}, {"y", goal.y}, {"rotation", -kShoeAngle}, {"scaleX", 0.6}, {"scaleY", 0.6}, {"alpha", 0.3}},
            {Easing::quadraticInOut});
        // Added before complete() is called below, so that a sweep without animation removes the
        // card as well.
        move->completed->add(card.view, &DisplayObject::removeFromParent);
        if (!animate)
            move->complete();
    }
    showScore();
}

// A hand that is empty or lies entirely face down has no score to show, and scoreText() isn't
// called for it.
void CardHandView::showScore()
{
    bool hasFace = std::ranges::any_of(_cards, [](auto& card) { return bool(card.card); });
    part(_clip, "score")->setVisible(hasFace);
    if (hasFace)
        ContainerUtils::updateSmartTextField(_clip, "scoreLabel", scoreText());
}

// ---- The time to bet ----

static constexpr int kTickingSeconds = 3;

CardBetTimer::CardBetTimer(Ref<TableSounds> sounds, int leadMs) : _sounds(std::move(sounds)), _leadMs(leadMs) {}

void CardBetTimer::process(Ref<RaraClip> mainClip)
{
    _sign = part(mainClip, "betTimer");
    TableCountdown::process(_sign);
    ticked->add(this, &CardBetTimer::onTick);
}

// Can be called again during a countdown to correct the end. The sign fades in only when the
// countdown starts with this call, so a correction doesn't make it blink. With a lead of 500 ms,
// an end at 20000 becomes 19500.
void CardBetTimer::runUntilBetsClose(double serversEndTime)
{
    // Has to be read before runUntil(), which may change it.
    bool wasRunning = isRunning();
    runUntil(serversEndTime - _leadMs);
    if (wasRunning || !isRunning())
        return;
    // It lies where the last game's cards are being taken away.
    Playing::killTweensOf(_sign);
    _sign->setAlpha(0);
    Tween::to(_sign, 0.2, {{"alpha", 1}})->delay(kSweepSeconds);
}

void CardBetTimer::onTick(int secondsLeft)
{
    if (secondsLeft <= kTickingSeconds)
        _sounds->playRole("Tick");
}

// ---- What the player is told ----

CardInformationBar::CardInformationBar(Ref<CardTablePm> driver) : _driver(std::move(driver)) {}

void CardInformationBar::process(Ref<RaraClip> mainClip)
{
    _message = part(mainClip, "message");
    _message->setTouchable(false);
    auto bar = part(mainClip, "informationBar");
    auto level = _driver->roomBetLevel();
    auto amounts = _driver->betAmounts();
    // Without a bet amount there is no minimum: std::ranges::min must not be given an empty range.
    bar->setVisible(level && !amounts->isEmpty());
    if (!bar->visible())
        return;
    ContainerUtils::updateSmartTextField(bar, "levelNameLabel", level->displayName);
    ContainerUtils::updateSmartTextFieldNumber(bar, "minLabel", std::ranges::min(amounts->items()));
    ContainerUtils::updateSmartTextFieldNumber(bar, "maxLabel", level->maxTotalBetInGame);
}

void CardInformationBar::showMessage(Text label, Text value)
{
    _message->gotoAndStopIfExists(label, "#None");
    if (value)
        ContainerUtils::updateSmartTextFieldWithSingleParam(_message, "messageLabel", value);
}

// With a stake of 100, a win of 250 shows "#Win", while 100 or 40 show "#Back" with the sound
// "Push". A win of 0 shows "#Lose" without a number.
void CardInformationBar::showOutcome(double stake, double win, Ref<TableSounds> sounds)
{
    if (win > 0)
        showMessage(win > stake ? "#Win" : "#Back", NumberFormatUtils::formatNumber(win));
    else
        showMessage("#Lose");
    sounds->playRole(win > stake ? "Win" : win > 0 ? "Push" : "Lose");
}

CardDevDataArea::CardDevDataArea(Ref<CardTablePm> driver) : _driver(std::move(driver)) {}

void CardDevDataArea::process(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "devDataArea");
    _clip->setVisible(ApplicationPm::instance->isTestPlayer());
    // For other players neither the button nor the listener is set up.
    if (!_clip->visible())
        return;
    button(mainClip, "devDataArea", {this, &CardDevDataArea::onTouched});
    _driver->tableSignals()->listenToSnapshots({this, &CardDevDataArea::show});
}

void CardDevDataArea::show()
{
    if (auto game = _driver->currentGame())
        ContainerUtils::updateSmartTextField(
            _clip, "dataLabel", Text("#") + game->gameId + " v" + game->version + " " + Value(game->status()));
}

// ---- The chips to bet with ----

void CardChipRack::fillRack(Ref<RaraClip> clip, Ref<List<double>> betAmounts)
{
    // With five places and three amounts, the last two places are hidden. Amounts beyond the
    // number of places get no chip.
    auto places = clip->fishClipsByIndex("chip");
    for (int i = 0; i < places->size(); ++i) {
        places[i]->setVisible(i < betAmounts->size());
        if (i >= betAmounts->size())
            continue;
        // onChip() gets the index of the place, which is also the index in _chips as long as the
        // list was empty before.
        _chips.push_back({button(clip, places[i]->name(), {this, &CardChipRack::onChip, i}), betAmounts[i]});
        ChipClipFactory::instance->dress(part(places[i], "chip"), betAmounts[i]);
    }
}
