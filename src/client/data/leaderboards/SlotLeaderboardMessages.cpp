/*
 * Reorders the room ids of leaderboards so that unlocked rooms come first.
 */
#include "data/leaderboards/SlotLeaderboardMessages.h"

#include "pm/LobbyPm.h"
#include "pm/UserPm.h"

static Ref<List<double>> unlockedFirst(const Ref<List<double>>& roomIds)
{
    if (!roomIds)
        return nullptr;
    // The copy leaves the original list unchanged for others that hold it. If only 8 and 9 are
    // unlocked, 5, 8, 3, 9 becomes 8, 9, 5, 3.
    auto sorted = roomIds->copy();
    std::ranges::stable_partition(sorted->items(), [](double id) {
        auto room = LobbyPm::instance->getRoomById(id);
        return room && UserPm::instance->canEnterMinLevelNumber(room->lobbyEntryMinLevelNumber);
    });
    return sorted;
}

void SlotLeaderboard::sortRoomIdsByUnlockedFirst() { roomIds = unlockedFirst(roomIds); }
void SlotLeaderboardHistoryRecord::sortRoomIdsByUnlockedFirst() { roomIds = unlockedFirst(roomIds); }
