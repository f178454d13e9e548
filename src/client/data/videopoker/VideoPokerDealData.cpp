/*
 * Answers questions about dealt hands: a card's sign, the main hand and the wins. Missing lists
 * and positions give null, false or 0 instead of an error.
 */
#include "data/videopoker/VideoPokerDealData.h"

#include "common/utils/ListSearch.h"

Text VideoPokerCardRank::sign() const
{
    // The ordinal is the index, so the signs must stay in the order in which the ranks are
    // declared.
    static constexpr const char* kSigns[] = {"2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A"};
    return kSigns[ordinal()];
}

Ref<VideoPokerCard> VideoPokerHand::getCardAtIndex(int index) const
{
    return cards && index >= 0 && index < cards->size() ? cards[index] : nullptr;
}

Ref<VideoPokerHand> VideoPokerDealData::getMainHand() const
{
    // The main hand is the first in the list, so the order of the hands matters.
    return hands && !hands->isEmpty() ? hands->first() : nullptr;
}

bool VideoPokerDealData::hasAnyWin() const
{
    // Only the presence of winData counts, not its amount.
    return bool(firstIn(hands, [](auto& hand) { return bool(hand.winData); }));
}

double VideoPokerDealData::totalWinAmount() const
{
    // Hands without winData add nothing: wins of 50 and 30 beside a losing hand give 80.
    double sum = 0;
    for (auto& hand : presentIn(hands))
        if (hand->winData)
            sum += hand->winData->winAmount;
    return sum;
}
