#pragma once

#include "data/blackjack/BlackjackResponses.h"
#include "v00/ui/cards/CardTableSignals.h"

class BlackjackRoomSignals : public CardTableSignals {
    CLASS()
public:
    // Dispatched with each new state of the game. When the views have shown it, they must call
    // onProcessGameDataCompleted() of BlackjackRoomPm once.
    PROPERTY Ref<Signal<Ref<BlackjackProcessedObject>>> gameDataArrived()
    {
        return signalNamed<Ref<BlackjackProcessedObject>>("gameDataArrived");
    }
    // Dispatched with the game's status, just before gameDataArrived.
    PROPERTY Ref<Signal<Ref<BlackjackGameStatus>>> gameStatusChanged()
    {
        return signalNamed<Ref<BlackjackGameStatus>>("gameStatusChanged");
    }
    PROPERTY Ref<Signal<Ref<BlackjackRoomLoginResponse>>> betLevelChanged()
    {
        return signalNamed<Ref<BlackjackRoomLoginResponse>>("betLevelChanged");
    }

    PROPERTY Ref<Signal<>> totalBetChanged() { return signalNamed<>("totalBetChanged"); }
    // Dispatched with true when the player can make a move, and with false when not.
    PROPERTY Ref<Signal<bool>> appUserInput() { return signalNamed<bool>("appUserInput"); }
    // Dispatched when the player chooses a move, with its name: "Hit", "Stand", "Double" or "Split".
    PROPERTY Ref<Signal<Text>> actionButtonClicked() { return signalNamed<Text>("actionButtonClicked"); }
    PROPERTY Ref<Signal<>> appUserActionTimerElapsed() { return signalNamed<>("appUserActionTimerElapsed"); }
};
