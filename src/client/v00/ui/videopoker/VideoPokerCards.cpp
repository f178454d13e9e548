/*
 * Builds the card views of a hand and works out which positions are held, revealed or winning.
 * Positions count from 0 at the left and index both the hand and its views.
 */
#include "v00/ui/videopoker/VideoPokerCards.h"

#include "common/tasks/TaskSequence.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/videopoker/VideoPokerHandView.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"

static Ref<VideoPokerRoomPm> model() { return VideoPokerRoomPm::instance; }

Ref<CardViews> createCards(const Ref<RaraClip>& parent, const Ref<VideoPokerHand>& hand, bool isMainHand)
{
    auto cards = make<CardViews>();
    for (int position = 0; position < kCardCount; ++position) {
        cards->push(make<VideoPokerCardView>(parent, position));
        // Without a hand, the cards start face down. Draw rounds left at login mean that a game is
        // under way, so its cards can be held at once.
        cards->last()->init(hand ? hand->getCardAtIndex(position) : nullptr,
            model()->loginResponse()->drawRoundsLeft() > 0, isMainHand);
    }
    return cards;
}

Ref<List<int>> heldAmong(const Ref<CardViews>& cards)
{
    auto held = make<List<int>>();
    for (int position = 0; position < kCardCount; ++position)
        if (cards[position]->isHeld())
            held->push(position);
    return held;
}

void appendReveal(TaskSequence& steps, const Ref<CardViews>& cards, const Ref<VideoPokerHand>& hand, int interval)
{
    for (int position = 0; position < kCardCount; ++position) {
        auto card = hand->getCardAtIndex(position);
        // Held cards are checked now, not when the steps run, so they must still be held at this
        // call. A skipped card adds no delay either: with two cards kept, the others follow
        // without a gap.
        if (!card || cards[position]->keeps(card))
            continue;
        steps.appendMethod({cards[position], &VideoPokerCardView::setCardValue, card, true});
        steps.appendFrameDelay(interval);
    }
}

std::vector<int> deucesOf(const Ref<VideoPokerHand>& hand)
{
    std::vector<int> positions;
    for (int position = 0; hand && position < kCardCount; ++position)
        if (auto card = hand->getCardAtIndex(position); card && card->rank == VideoPokerCardRank::Two)
            positions.push_back(position);
    return positions;
}

std::vector<int> winningPositionsOf(const Ref<VideoPokerHand>& hand)
{
    std::vector<int> positions;
    if (hand && hand->winData && hand->winData->cardIndices)
        for (int position : hand->winData->cardIndices)
            if (position >= 0 && position < kCardCount)
                positions.push_back(position);
    return positions;
}

void showPayoff(const Ref<RaraClip>& clip, const Ref<VideoPokerPayoff>& payoff)
{
    // A missing payoff counts as unknown and hides the clip too.
    bool isKnown = payoff && clip->hasLabel("#" + payoff->name());
    if (isKnown)
        clip->gotoAndStop("#" + payoff->name());
    clip->setVisible(isKnown);
}
