/*
 * Turns touches on the board into bets and shows the bets of all seated players as stacks of
 * chips. Lifting the finger on a spot only hands the bet to the room's model; the chips are drawn
 * afterwards from the game data, when totalBetChanged is dispatched. The chip layer keeps the
 * player's own stacks and those of the others in one list. It asks the board for a stack's spot
 * and the players view for its seat, so setPlayersView must be called before chips are placed. At
 * the end of a game, each step works on the stacks that the step before has left.
 */
#include "v00/ui/roulette/controls/RouletteBoard.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/MethodTask.h"
#include "common/utils/ListSearch.h"
#include "data/roulette/RouletteGameData.h"
#include "platform/display/Touch.h"
#include "pm/InsufficientFundsHelper.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/roulette/controls/RoulettePanels.h"
#include "v00/ui/roulette/controls/RoulettePlayersView.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/roulette/sound/RouletteSounds.h"
#include "v00/ui/table/ChipStack.h"

static constexpr std::string_view kSpotPrefix = "bet_";
// How far from the middle of a spot the chips of the others lie.
static constexpr double kGuestDistance = 24;

// Only for names that start with the prefix, which both callers have checked: "bet_17" gives "17".
static Text groupOf(const Ref<DisplayObject>& spot) { return spot->name().substr(kSpotPrefix.size()); }

// ---- RouletteBoard ----

void RouletteBoard::processClip(Ref<RaraClip> mainClip)
{
    _clip = part(mainClip, "board");
    for (auto& child : _clip->children())
        if (auto spot = as<RaraClip>(child); spot && spot->name().orEmpty().starts_with(kSpotPrefix)) {
            _spots[groupOf(spot)] = spot;
            ContainerUtils::hideObject(spot, "glow");
        }
    _marker = part(mainClip, "winningMarker");
    _marker->setTouchable(false);
    _chips = own(make<RouletteChipPlacingLayer>(this), mainClip);
    _clip->addEventListener("touch", {this, &RouletteBoard::onTouch});
    signals()->totalBetChanged()->add(this, &RouletteBoard::showOwnBets);
    signals()->resultDisplayedOnScreen()->add(this, &RouletteBoard::markWinningNumber);
    signals()->gameStatusChanged()->add(this, &RouletteBoard::hideMarker);
}

void RouletteBoard::initView(Ref<RouletteGameData> gameData)
{
    hideMarker();
    _chips->clear();
    // This skips the signed-in player, whose chips showOwnBets takes from the model's current game
    // instead of gameData.
    _chips->updateOthers(gameData);
    showOwnBets();
}

Ref<RaraClip> RouletteBoard::spotOf(Text betGroup) const
{
    auto spot = _spots.find(betGroup);
    return spot == _spots.end() ? nullptr : spot->second;
}

Ref<ITask> RouletteBoard::createUpdateBetsTask(Ref<RouletteGameData> gameData)
{
    return MethodTask::create({_chips, &RouletteChipPlacingLayer::updateOthers, gameData});
}

void RouletteBoard::showOwnBets()
{
    if (auto player = model()->currentGameData()->getAppUser())
        _chips->resetPlayerView(player);
}

void RouletteBoard::onTouch(Ref<TouchEvent> event)
{
    auto touch = event->getTouch(_clip);
    // Without a touch, or while betting is closed, the spot is null, so that pointAt takes the
    // glow away and no bet is placed.
    auto spot = touch && model()->isBetPlacingAllowed() ? spotUnder(touch) : nullptr;
    bool isLifted = touch && touch->phase() == TouchPhase::Ended;
    pointAt(isLifted ? nullptr : spot);
    if (isLifted && spot)
        placeBet(groupOf(spot));
}

Ref<RaraClip> RouletteBoard::spotUnder(Ref<Touch> touch) const
{
    // The hit may lie deep inside a spot, so the loop climbs to the direct child of _clip. If
    // _clip itself was hit, the climb passes above it and ends at null.
    auto hit = _clip->hitTest(touch->getLocation(_clip));
    while (hit && hit->parent() != _clip)
        hit = hit->parent();
    return hit && hit->name().orEmpty().starts_with(kSpotPrefix) ? as<RaraClip>(hit) : nullptr;
}

void RouletteBoard::pointAt(Ref<RaraClip> spot)
{
    // A moving finger causes many events on the same spot. They must not dispatch its hint again,
    // nor should hideMarker dispatch null when nothing was pointed at.
    if (spot == _pointedAt)
        return;
    // The old glow must go first, because both spots may cover the same groups. If both cover
    // "17", the reverse order would leave it dark.
    setGlow(_pointedAt, false);
    setGlow(_pointedAt = spot, true);
    betPointedAt->dispatch(spot ? spot->getClientProperty("hint").to<Text>() : nullptr);
}

void RouletteBoard::setGlow(Ref<RaraClip> spot, bool glows)
{
    if (!spot)
        return;
    // If "covers" is "17,20", the glow changes on "bet_17" and "bet_20". The touched spot itself
    // takes part only if its own group is listed. Groups without a spot are skipped.
    for (Text group : spot->getClientProperty("covers", "").toText().split(","))
        if (auto covered = spotOf(group))
            ContainerUtils::setVisible(covered, "glow", glows);
}

void RouletteBoard::placeBet(Text betGroup)
{
    double amount = RouletteRoomManager::instance->rouletteMainStage()->controlPanel()->selectedAmount();
    // Despite its name, isBetPossible returns the reason for a refusal, and null if the bet can be
    // placed. Missing funds lead to a popup, and other reasons are reported through limitReached.
    // An amount of 0, from a table without bet amounts, places nothing.
    auto refusal = model()->isBetPossible(amount);
    if (refusal == BetRejectReason::InsufficientFunds) {
        InsufficientFundsHelper::showInsufficientFundsPopups("roulette_bet", "Coins");
    } else if (refusal) {
        RouletteSounds::instance->playRole("BetRefused");
        limitReached->dispatch();
    } else if (amount > 0) {
        RouletteSounds::instance->playRole("ChipPlaced");
        model()->addBet(betGroup, amount);
    }
}

void RouletteBoard::markWinningNumber(Ref<RouletteGameData> gameData)
{
    // The number is looked up like a bet group, so 17 puts the marker on "bet_17".
    auto spot = spotOf(Text::of(gameData->winningNumber));
    if (!spot)
        return;
    GuiUtils::setLocation(_marker, GuiUtils::convertPoint(spot, _marker->parent()));
    _marker->setVisible(true);
}

void RouletteBoard::hideMarker()
{
    _marker->setVisible(false);
    // This also runs when the status changes, which may happen while a finger is on a spot, so the
    // glow has to go as well.
    pointAt(nullptr);
}

// ---- RouletteChipPlacingLayer ----

void RouletteChipPlacingLayer::Place::visitReferences(ReferenceVisitor& visitor)
{
    visitor.visit(clip);
    visitor.visit(stack);
}

void RouletteChipPlacingLayer::processClip(Ref<RaraClip> mainClip)
{
    _layer = part(mainClip, "chipLayer");
    _movingLayer = part(mainClip, "movingChipLayer");
    _dealer = part(mainClip, "dealer");
}

// The pointer is valid only until the next call, because a new entry can make _places move its
// elements.
RouletteChipPlacingLayer::Place* RouletteChipPlacingLayer::placeOf(Ref<RouletteGamePlayerData> player, Text betGroup)
{
    auto find = [this](auto fits) { return std::ranges::find_if(_places, fits); };
    // An emptied entry keeps its last player and group until it is reused, so only a stack with
    // chips counts as a match.
    auto place =
        find([&](Place& p) { return p.userId == player->userId && p.betGroup == betGroup && p.stack->amount() > 0; });
    if (place != _places.end())
        return &*place;
    auto spot = _board->spotOf(betGroup);
    int seat = _playersView->seatIndexOf(player->userId);
    if (!spot || seat < 0)
        return nullptr;

    place = find([](Place& p) { return p.stack->amount() == 0; });
    if (place == _places.end()) {
        auto clip = GuiUtils::createClip("com.orvanta.roulette.Stack");
        // The id and the group are placeholders, which are set below for new and reused entries
        // alike.
        place = _places.insert(place, {0, nullptr, clip, own(make<ChipStack>(_movingLayer), clip)});
    }
    place->userId = player->userId;
    place->betGroup = betGroup;

    bool isOwn = player->isAppUser();
    Point at = GuiUtils::convertPoint(spot, _layer);
    // Chips of other players lie on a circle around the spot's middle, 72 degrees further for each
    // seat. Seat 0 lies 24 above the middle, and seat 1 about 22.8 to the right and 7.4 above. The
    // player's own chips lie in the middle.
    double angle = GuiUtils::deg2rad(72 * seat), distance = isOwn ? 0 : kGuestDistance;
    auto clip = place->clip;
    GuiUtils::setLocationXY(clip, at.x + distance * std::sin(angle), at.y - distance * std::cos(angle));
    clip->setName(isOwn ? "ownStack_" + betGroup : "guestStack");
    clip->gotoAndStop(isOwn ? "#Own" : "#Guest");
    // The player's own stack goes in front of the others, and a guest's stack behind them.
    _layer->addChildAt(clip, isOwn ? _layer->numChildren() : 0);
    return &*place;
}

void RouletteChipPlacingLayer::Place::changeTo(double amount, Ref<DisplayObject> source)
{
    // A single chip says itself what it is worth.
    auto chips = model()->betAmounts();
    // With chips of 5 and 25, a stack of 25 hides its label and a stack of 30 shows it. If the bet
    // amounts aren't known, the label is shown.
    ContainerUtils::setVisible(clip, "amount", !chips || !chips->contains(amount));
    stack->changeTo(amount, source);
}

void RouletteChipPlacingLayer::resetPlayerView(Ref<RouletteGamePlayerData> player)
{
    auto seat = _playersView->seatClipOf(player->userId);
    // The second loop visits only bets that exist, so chips whose bet is gone must be taken away
    // here.
    for (auto& place : _places)
        if (place.userId == player->userId && !player->getBet(place.betGroup))
            place.stack->changeTo(0, seat);
    for (auto& bet : presentIn(player->bets))
        if (auto* place = placeOf(player, bet->betGroup))
            place->changeTo(bet->betAmount, seat);
}

void RouletteChipPlacingLayer::updateOthers(Ref<RouletteGameData> gameData)
{
    // Players who have left the game aren't visited by the loop below, so their chips are removed
    // here, without a flight to a seat.
    for (auto& place : _places)
        if (!gameData->getPlayerById(place.userId))
            place.stack->setAmount(0);
    for (auto& player : presentIn(gameData->players))
        if (!player->isAppUser())
            resetPlayerView(player);
}

void RouletteChipPlacingLayer::clear()
{
    for (auto& place : _places)
        place.stack->setAmount(0);
}

// Returns 0 for a lost bet, and also if the player or the bet is no longer in the game, so that
// sweepLostBets removes those chips too.
static double winOf(const Ref<RouletteGameData>& game, double userId, const Text& betGroup)
{
    auto player = game->getPlayerById(userId);
    auto bet = player ? player->getBet(betGroup) : nullptr;
    return bet && bet->hasWin() ? bet->winAmount : 0;
}

bool RouletteChipPlacingLayer::hasWinners(Ref<RouletteGameData> gameData)
{
    return bool(firstIn(gameData->players, [](auto& player) { return player.winAmount() > 0; }));
}

void RouletteChipPlacingLayer::sweepLostBets(Ref<RouletteGameData> gameData)
{
    RouletteSounds::instance->playRole("ChipsSwept");
    for (auto& place : _places)
        if (winOf(gameData, place.userId, place.betGroup) == 0)
            place.stack->changeTo(0, _dealer);
}

void RouletteChipPlacingLayer::addWins(Ref<RouletteGameData> gameData)
{
    RouletteSounds::instance->playRole(gameData->getAppUser()->winAmount() > 0 ? "Win" : "ChipPlaced");
    // Swept entries still know their player and group, so without this check chips could appear on
    // an empty stack. The stack changes to the win and doesn't grow by it: a bet of 10 with a
    // winAmount of 20 ends as 20.
    for (auto& place : _places)
        if (place.stack->amount() > 0)
            place.changeTo(winOf(gameData, place.userId, place.betGroup), _dealer);
}

void RouletteChipPlacingLayer::returnToPlayers()
{
    RouletteSounds::instance->playRole("ChipsSwept");
    // Each stack goes to the seat of its own player. As all amounts become 0, placeOf can reuse
    // the entries in the next game.
    for (auto& place : _places)
        place.stack->changeTo(0, _playersView->seatClipOf(place.userId));
}
