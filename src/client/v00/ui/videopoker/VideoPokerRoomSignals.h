#pragma once

#include "ui/rooms/RoomSignalsBase.h"

class VideoPokerDealResponse;

class VideoPokerRoomSignals : public RoomSignalsBase {
    CLASS()
public:
    // Dispatched with the positions of the held cards when the player deals or draws.
    PROPERTY Ref<Signal<Ref<List<int>>>> dealRequest();
    PROPERTY Ref<Signal<>> dealRequestSent();
    // Dispatched when the result of a deal or draw can be shown.
    PROPERTY Ref<Signal<Ref<VideoPokerDealResponse>>> dealResponseArrived();
    PROPERTY Ref<Signal<>> dealFailedNotEnoughMoney();
    // Dispatched when a request for cards has failed. The game is in the same state as before the request.
    PROPERTY Ref<Signal<>> dealFailed();
    PROPERTY Ref<Signal<>> allCardsRevealed();
    // Dispatched when a card is held or released, with a record that has the keys "isHeld", "index" and "card".
    PROPERTY Ref<Signal<Ref<Record>>> cardHoldStatusChanged();
    PROPERTY Ref<Signal<>> betChanged();
};
