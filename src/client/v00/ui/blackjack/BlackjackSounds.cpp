/*
 * Starts listening to the game's status only when the room is fully initialized, and then asks for
 * bets when the status is PlacingBets.
 */
#include "v00/ui/blackjack/BlackjackSounds.h"

#include "v00/ui/blackjack/BlackjackRoomSignals.h"

void BlackjackSounds::init()
{
    instance = this;
    signals->roomFullyInitialized()->addOnce(this, &BlackjackSounds::onRoomFullyInitialized);
}

void BlackjackSounds::destroy()
{
    // Code that plays sounds through the static instance must not run after this.
    instance = nullptr;
    TableSounds::destroy();
}

void BlackjackSounds::onRoomFullyInitialized()
{
    signals->gameStatusChanged()->add(this, &BlackjackSounds::onGameStatusChanged);
}

void BlackjackSounds::onGameStatusChanged(Ref<BlackjackGameStatus> status)
{
    if (status == BlackjackGameStatus::PlacingBets)
        playRoleCyclic("PlaceYourBetsPlease");
}
