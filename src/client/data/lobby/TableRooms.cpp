/*
 * Finds bet levels by id for the table games. One template does the search, so each caller gets
 * its own level type back without a cast.
 */
#include "data/lobby/TableRooms.h"

#include "common/utils/ListSearch.h"

template <class Level> static Ref<Level> betLevelIn(const Ref<List<Ref<Level>>>& levels, double id)
{
    // Ids must match exactly; there is no tolerance.
    return firstIn(levels, [&](const Level& level) { return level.id == id; });
}

Ref<BaccaratRoomBetLevel> BaccaratRoomBetLevel::find(Ref<List<Ref<BaccaratRoomBetLevel>>> levels, double id)
{
    return betLevelIn(levels, id);
}

Ref<RouletteRoomBetLevel> RouletteRoomBetLevel::find(Ref<List<Ref<RouletteRoomBetLevel>>> levels, double id)
{
    return betLevelIn(levels, id);
}

Ref<BlackjackRoomBetLevel> BlackjackRoom::getBetLevel(double id) const { return betLevelIn(betLevels, id); }
