/*
 * Turns written cards into hands, and hands into hooks for testers. Using a hook only stores its
 * hand in VideoPokerHookHolder, where the next request of VideoPokerRoomPm picks it up.
 */
#include "v00/ui/videopoker/rooms/VideoPokerDemoHook.h"

#include "common/utils/ListSearch.h"
#include "data/videopoker/VideoPokerDealData.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"

Ref<DemoHook> VideoPokerDemoHook::create(Text label, Ref<VideoPokerHand> hand)
{
    return make<DemoHook>(label)->setCallback({hand, [hand] { VideoPokerHookHolder::hand = hand; }});
}

Ref<VideoPokerHand> VideoPokerHookHandGenerator::handOf(Text cards)
{
    auto hand = make<VideoPokerHand>(make<List<Ref<VideoPokerCard>>>());
    for (Text card : cards.split(" ")) {
        // The suit is the last character and the rank is all before it, so "10S" gives "10" and
        // "S".
        Text sign = card.substring(0, card.length() - 1), letter = card.substr(-1);
        hand->cards->push(make<VideoPokerCard>(
            firstIn(constantsOf<VideoPokerCardRank>(), [&](auto& rank) { return rank.sign() == sign; }),
            firstIn(constantsOf<VideoPokerCardSuit>(), [&](auto& suit) { return suit.name().charAt(0) == letter; })));
    }
    return hand;
}
