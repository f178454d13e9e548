/*
 * Gives access to the signals of a video poker room, each looked up by the name of its method and
 * typed by what it carries.
 */
#include "v00/ui/videopoker/VideoPokerRoomSignals.h"

#include "data/videopoker/VideoPokerResponses.h"

Ref<Signal<Ref<List<int>>>> VideoPokerRoomSignals::dealRequest() { return signalNamed<Ref<List<int>>>("dealRequest"); }
// VideoPokerRoomPm doesn't dispatch this for a request that fails before its call returns.
// Listeners then get dealFailed alone, without this signal before it.
Ref<Signal<>> VideoPokerRoomSignals::dealRequestSent() { return signalNamed<>("dealRequestSent"); }
Ref<Signal<>> VideoPokerRoomSignals::dealFailedNotEnoughMoney() { return signalNamed<>("dealFailedNotEnoughMoney"); }
Ref<Signal<>> VideoPokerRoomSignals::dealFailed() { return signalNamed<>("dealFailed"); }
Ref<Signal<>> VideoPokerRoomSignals::allCardsRevealed() { return signalNamed<>("allCardsRevealed"); }
Ref<Signal<>> VideoPokerRoomSignals::betChanged() { return signalNamed<>("betChanged"); }

Ref<Signal<Ref<VideoPokerDealResponse>>> VideoPokerRoomSignals::dealResponseArrived()
{
    return signalNamed<Ref<VideoPokerDealResponse>>("dealResponseArrived");
}

Ref<Signal<Ref<Record>>> VideoPokerRoomSignals::cardHoldStatusChanged()
{
    return signalNamed<Ref<Record>>("cardHoldStatusChanged");
}
