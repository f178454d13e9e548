/*
 * Turns signals of the roulette room into spoken announcements, and makes the sounds reachable
 * through a static instance between init() and destroy().
 */
#include "v00/ui/roulette/sound/RouletteSounds.h"

#include "data/roulette/RouletteRequests.h"
#include "v00/ui/roulette/RouletteRoomSignals.h"

void RouletteSounds::init()
{
    instance = this;
    _signals->roomFullyInitialized()->addOnce(this, &RouletteSounds::onRoomFullyInitialized);
}

void RouletteSounds::destroy()
{
    TableSounds::destroy();
    instance = nullptr;
}

// Listens only from here on, so changes of status while the room is still being set up are not
// announced.
void RouletteSounds::onRoomFullyInitialized()
{
    _signals->gameStatusChanged()->add(this, &RouletteSounds::onGameStatusChanged);
    _signals->noMoreBetsPlease()->add(this, &RouletteSounds::onNoMoreBets);
}

void RouletteSounds::onGameStatusChanged(Ref<RouletteGameStatus> status)
{
    if (status == RouletteGameStatus::Playing)
        playRoleCyclic("PlaceYourBetsPlease");
}

void RouletteSounds::onNoMoreBets(Ref<RouletteCompleteBetReason> reason)
{
    // Bets that end for another reason get no announcement.
    if (reason == RouletteCompleteBetReason::GameTimeout)
        playRoleCyclic("NoMoreBetsPlease");
}
