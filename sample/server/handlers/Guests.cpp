/*
 * Fills the seats of a table with guests from a fixed cast, whose ids follow from their places in
 * the list. Between two games letGuestsComeAndGo() removes guests from the seated list and names
 * the free seats to fill, and newGuest() can then create someone for such a seat. Seats for the
 * player and for guests come from the same builder, so they share their basic fields.
 */
#include "sample/server/handlers/Guests.h"

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Friends.h"

namespace sample {

constexpr const char* kGuests[][3] = {{"Mia", "Novak", "CZ"}, {"Carlos", "Rey", "MX"}, {"Yuki", "Mori", "JP"},
    {"Olivia", "Hart", "US"}, {"Sven", "Lind", "SE"}, {"Amara", "Obi", "NG"}, {"Luca", "Ferri", "IT"},
    {"Priya", "Rao", "IN"}, {"Jack", "Doyle", "IE"}, {"Chloe", "Marin", "FR"}, {"Omar", "Said", "EG"}};
constexpr int kFirstGuestId = 7001;

static Json seatOf(const Json& user, int seat)
{
    return {{"userId", user["id"]}, {"firstName", user["firstName"]}, {"lastName", user["lastName"]},
        {"country", user["country"]}, {"balance", user["balance"]}, {"levelNumber", user["level"]},
        {"seatNumber", seat}, {"user", user}};
}

static bool isTaken(const Json& seated, const char* key, int value)
{
    return std::any_of(seated.begin(), seated.end(), [&](const Json& other) { return other[key] == value; });
}

Json playerAtSeat(const Game& game, int seat) { return seatOf(userOf(game), seat); }

Json newGuest(Game& game, const Json& seated, int seat, double highestBet)
{
    int count = int(std::size(kGuests)), index = game.random(count);
    // From the random index the search moves to the next guest who isn't seated and wraps around,
    // so 10 is followed by 0. The limit on tries ends the loop even when the whole cast is seated.
    for (int tries = 0; tries < count && isTaken(seated, "userId", kFirstGuestId + index); ++tries)
        index = (index + 1) % count;
    auto [first, last, country] = kGuests[index];
    Json guest =
        seatOf(wire("386",
                   {{"id", kFirstGuestId + index}, {"firstName", first}, {"lastName", last}, {"country", country},
                       {"level", 6 + index * 7}, {"balance", highestBet * (12 + game.random(60))}}),
            seat);
    if (game.assets)
        guest["profileImageUrl"] = portraitOf(game, kFirstGuestId + index);
    return guest;
}

std::vector<int> letGuestsComeAndGo(Game& game, Json& seated, int seats, double highestBet)
{
    std::vector<int> coming;
    bool isLonely = seated.size() < 3;
    // Seats are chosen before anyone leaves, so a seat that empties below isn't in the result.
    for (int seat = 0; seat < seats; ++seat)
        if (!isTaken(seated, "seatNumber", seat) && game.happens(isLonely ? 0.7 : 0.12))
            coming.push_back(seat);
    // Going backwards keeps the remaining indexes valid after an erase. The first test keeps the
    // player seated, whatever the balance.
    for (size_t i = seated.size(); i-- > 0;)
        if (seated[i]["userId"] != game.player["user"]["id"]
            && (seated[i]["balance"] < highestBet || game.happens(0.06)))
            seated.erase(i);
    return coming;
}

} // namespace sample
