#pragma once

#include "ui/rooms/RoomSignalsBase.h"

class VideoPokerDealResponse;

class VideoPokerRoomSignals : public RoomSignalsBase {
    CLASS()
public:
    // With the positions of the held cards.
    PROPERTY Ref<Signal<Ref<List<int>>>> dealRequest();
    PROPERTY Ref<Signal<>> dealRequestSent();
    // When the result may be shown.
    PROPERTY Ref<Signal<Ref<VideoPokerDealResponse>>> dealResponseArrived();
    PROPERTY Ref<Signal<>> dealFailedNotEnoughMoney();
    // The call has brought no cards: the game stands where it stood before.
    PROPERTY Ref<Signal<>> dealFailed();
    PROPERTY Ref<Signal<>> allCardsRevealed();
    // With "isHeld", "index" and "card".
    PROPERTY Ref<Signal<Ref<Record>>> cardHoldStatusChanged();
    PROPERTY Ref<Signal<>> betChanged();
};
