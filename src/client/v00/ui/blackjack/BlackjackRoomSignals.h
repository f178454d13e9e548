#pragma once

#include "data/blackjack/BlackjackResponses.h"
#include "v00/ui/cards/CardTableSignals.h"

class BlackjackRoomSignals : public CardTableSignals {
    CLASS()
public:
    // Each must be answered by one onProcessGameDataCompleted() of the driver.
    PROPERTY Ref<Signal<Ref<BlackjackProcessedObject>>> gameDataArrived()
    {
        return signalNamed<Ref<BlackjackProcessedObject>>("gameDataArrived");
    }
    // Just before that.
    PROPERTY Ref<Signal<Ref<BlackjackGameStatus>>> gameStatusChanged()
    {
        return signalNamed<Ref<BlackjackGameStatus>>("gameStatusChanged");
    }
    PROPERTY Ref<Signal<Ref<BlackjackRoomLoginResponse>>> betLevelChanged()
    {
        return signalNamed<Ref<BlackjackRoomLoginResponse>>("betLevelChanged");
    }

    PROPERTY Ref<Signal<>> totalBetChanged() { return signalNamed<>("totalBetChanged"); }
    // Whether the player may move now.
    PROPERTY Ref<Signal<bool>> appUserInput() { return signalNamed<bool>("appUserInput"); }
    // With the move: "Hit", "Stand", "Double" or "Split".
    PROPERTY Ref<Signal<Text>> actionButtonClicked() { return signalNamed<Text>("actionButtonClicked"); }
    PROPERTY Ref<Signal<>> appUserActionTimerElapsed() { return signalNamed<>("appUserActionTimerElapsed"); }
};
