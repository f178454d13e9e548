/*
 * Computes scores from card numbers, checks which moves a player's hands allow, and links cards
 * with their clips. The low score is the basis of the high one, and the check for a split builds
 * on the one for a double. A clip keeps its card as a client property, from which getCard reads it
 * back.
 */
#include "data/blackjack/BlackjackUtils.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/ListSearch.h"
#include "data/blackjack/BlackjackGameData.h"
#include "starpak/ui/RaraClip.h"

static constexpr const char* kCardLinkage = "com.orvanta.blackjack.Card";
static constexpr const char* kCardProperty = "BlackjackCard";

// An ace and a 6 give 7 and therefore 17. With a 10 added, the low score is 17, and as 27 would
// exceed 21, the result stays 17.
int BlackjackUtils::computeHighScore(Ref<List<Ref<BlackjackCard>>> cards)
{
    // Only one ace can count as 11, because two of them would exceed 21.
    int low = computeLowScore(cards);
    bool hasAce = bool(firstIn(cards, [](auto& card) { return card.isAce(); }));
    return hasAce && low + 10 <= 21 ? low + 10 : low;
}

int BlackjackUtils::computeLowScore(Ref<List<Ref<BlackjackCard>>> cards)
{
    double sum = 0;
    // Numbers above 10 count as 10, so a king with the number 13 adds 10.
    for (auto& card : presentIn(cards))
        sum += std::min(card->number, 10);
    return toInt32(sum);
}

Text BlackjackUtils::computeHighLowScores(Ref<List<Ref<BlackjackCard>>> cards, Text separator)
{
    int high = computeHighScore(cards), low = computeLowScore(cards);
    return high == low ? Text::of(high) : Text::of(high) + separator + low;
}

Ref<List<int>> BlackjackUtils::computeCardsValue(Ref<List<Ref<BlackjackCard>>> cards)
{
    return make<List<int>>(std::vector{computeHighScore(cards), computeLowScore(cards)});
}

bool BlackjackUtils::isPlaying(Ref<BlackjackGamePlayerData> player) { return player->isActive(); }

bool BlackjackUtils::isSplitPossible(Ref<BlackjackGamePlayerData> player)
{
    // The check for a double must come first: it ensures that hand1 exists and holds two cards
    // before they are compared.
    return isDoubleHitPossible(player) && player->hand1->getCard(0)->number == player->hand1->getCard(1)->number;
}

bool BlackjackUtils::isDoubleHitPossible(Ref<BlackjackGamePlayerData> player)
{
    // An active player without a second hand must have hand1 in play, so hand1 can't be null here.
    return isPlaying(player) && !player->hand2 && player->hand1->holdsTwoCards();
}

Ref<RaraClip> BlackjackUtils::createCardClip(Ref<BlackjackCard> card)
{
    auto clip = GuiUtils::createClip(kCardLinkage);
    clip->putClientProperty(kCardProperty, card);
    auto faces = clip->fishRaraClip("realDeal");
    if (!faces)
        throw Error(Text(kCardLinkage) + " has no clip \"realDeal\" with the faces of the cards");
    if (card->suit)
        faces->gotoAndStop(card->faceLabel());
    else
        faces->setVisible(false);
    return clip;
}

Ref<BlackjackCard> BlackjackUtils::getCard(Ref<RaraClip> cardClip)
{
    return cardClip->getClientProperty(kCardProperty).as<BlackjackCard>();
}
