/*
 * Picks one of two received jackpot factors; any type other than BIG gets the small one.
 */
#include "v00/ui/slot/rooms/OlderMachineExtraData.h"

#include "v00/data/slot/rooms/MachineRoomStates.h"

double TripleWildLoginExtraData::getFactorFromTotalBet(Ref<TripleWildJackpotType> jackpotType) const
{
    return jackpotType == TripleWildJackpotType::BIG ? bigJackpotFactorFromTotalBet : smallJackpotFactorFromTotalBet;
}
