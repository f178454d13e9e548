/*
 * Looks up racers, giving null for a missing list or an index out of range.
 */
#include "v00/data/slot/rooms/DerbyRaceData.h"

Ref<DerbyRacerData> DerbyRoomState::getRacerData(int index) const
{
    return derbyRacerDatas && index >= 0 && index < derbyRacerDatas->size() ? (*derbyRacerDatas)[index] : nullptr;
}
