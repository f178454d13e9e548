#include "v00/ui/table/TableSeatView.h"

#include "tests/Test.h"

#include "data/table/TableRecords.h"
#include "data/user/User.h"
#include "pm/UserPm.h"

TEST(TableSeats, PlayersSitInTheOrderOfTheirSeatsAndMoveOnIfAPlaceIsTaken)
{
    UserPm::instance = make<UserPm>();
    UserPm::instance->user = make<User>();
    UserPm::instance->user->id = 3;
    const struct {
        // The ids of the players, which are also the numbers of their seats.
        std::vector<int> players;
        int places, ownPlace;
        std::string shown;
    } tables[] = {
        {{1, 2, 3, 4, 5}, 5, 0, "3 4 5 1 2"},
        {{1, 2, 3, 4, 5}, 5, 2, "1 2 3 4 5"},
        {{5, 3, 0}, 5, 0, "3 - 5 0 -"},
        // The table has more seats than the screen has places.
        {{3, 8, 9}, 5, 0, "3 8 9 - -"},
        {{1, 3, 4, 6}, 3, 1, "4 3 1"},
        // The player only watches.
        {{1, 4}, 5, 0, "- 1 - - 4"},
    };
    for (auto& [ids, places, ownPlace, shown] : tables) {
        std::vector<Ref<TablePlayerData>> players;
        for (int id : ids) {
            players.push_back(make<TablePlayerData>());
            players.back()->userId = players.back()->seatNumber = id;
        }
        std::string row;
        for (auto& player : placePlayers(players, places, ownPlace))
            row += (row.empty() ? "" : " ") + (player ? std::to_string(player->seatNumber) : "-");
        EXPECT_EQ(row, shown);
    }
    UserPm::instance = nullptr;
}
