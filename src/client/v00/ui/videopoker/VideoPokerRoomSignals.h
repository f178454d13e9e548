#pragma once

#include "ui/rooms/RoomSignalsBase.h"

class VideoPokerDealResponse;

class VideoPokerRoomSignals : public RoomSignalsBase {
    CLASS()
public:
    // Dispatched with the positions of the held cards when the player deals or draws.
    PROPERTY Ref<Signal<Ref<List<int>>>> dealRequest();
    PROPERTY Ref<Signal<>> dealRequestSent();
    // Dispatched when the result can be shown.
    PROPERTY Ref<Signal<Ref<VideoPokerDealResponse>>> dealResponseArrived();
    PROPERTY Ref<Signal<>> dealFailedNotEnoughMoney();
    // Dispatched when no cards came. The game is in the same state as before the request.
    PROPERTY Ref<Signal<>> dealFailed();
    PROPERTY Ref<Signal<>> allCardsRevealed();
    // Dispatched with "isHeld", "index" and "card".
    PROPERTY Ref<Signal<Ref<Record>>> cardHoldStatusChanged();
    PROPERTY Ref<Signal<>> betChanged();
};
