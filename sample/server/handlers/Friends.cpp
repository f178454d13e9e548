// Other players: friends, friend requests, profiles, gifts and likes.

#include "sample/server/handlers/Friends.h"

#include "sample/server/handlers/Economy.h"

namespace sample {

// Invents the other players and keeps the player's relations to them. A person is computed from
// the id alone, apart from the picture's address, so the same id gives the same person in friend
// lists, requests, profiles and clubs, and nothing about them is stored. The state is a set of id
// lists in game.player["friends"], which the calls edit and the answers expand with personOf. An
// id moves from "asking" to "ids" when the player approves a request, while "asked" holds the
// player's own requests.
constexpr const char* kFirstNames[] = {"Maya", "Tom", "Ingrid", "Diego", "Aiko", "Sam", "Nora", "Felix", "Zara", "Ben",
    "Lena", "Oscar", "Ruby", "Ivan", "Hana", "Marco", "Elif"};
constexpr const char* kLastNames[] = {"Brook", "Keller", "Sato", "Ortiz", "Dahl", "Quinn", "Moreau", "Novak", "Adler",
    "Costa", "Webb", "Yilmaz", "Frost"};
constexpr const char* kCountries[] = {"US", "GB", "SE", "MX", "JP", "DE", "FR"};

// Picks by the distance from kFirstPerson. The three lists have 17, 13 and 7 entries, which share
// no divisor, so a full name repeats only after 221 ids. The absolute value keeps the index valid
// for smaller ids.
template <size_t count> static const char* pick(const char* const (&names)[count], int id)
{
    return names[size_t(std::abs(id - kFirstPerson)) % count];
}

// In journeys, the player whose id is "faceless" has no picture.
std::string portraitOf(Game& game, int id)
{
    if (game.player.value("faceless", 0) == id)
        return "";
    // Without a server, there are no addresses.
    std::string file = game.addressOf ? game.addressOf(game.assets().begin()->first) : "";
    // Replaces the part of an asset's address from "/local-file/" on with the path of the
    // portrait. If that part isn't there, the whole string is kept, so without a server the result
    // is just "/portrait/" and the id.
    return file.substr(0, file.find("/local-file/")) + "/portrait/" + std::to_string(id);
}

// The factors scatter the values, so that neighbouring ids look unrelated. For id 100, the level
// is 3 + 3700 % 90 = 13. Ids up to 271,181 keep id * 7919 within a 32-bit int.
Json personOf(Game& game, int id)
{
    return wire("386",
        {{"id", id}, {"firstName", pick(kFirstNames, id)}, {"lastName", pick(kLastNames, id)},
            {"country", pick(kCountries, id)}, {"level", 3 + id * 37 % 90}, {"vipScore", id * 7919 % 9000},
            {"lifetimeSpins", 400 + id * 131 % 20000}, {"imageUrl", portraitOf(game, id)},
            {"fbUserId", "9000" + std::to_string(id)}});
}

static bool holds(const Json& list, const Json& id) { return std::find(list.begin(), list.end(), id) != list.end(); }

// Removes all copies of the id and tells whether there was one, so callers can test and remove in
// one step.
static bool takeFrom(Json& list, const Json& id) { return std::erase(list.get_ref<Json::array_t&>(), id) > 0; }

// Replaces the whole list with the first `count` people; the other lists stay as they are.
static void giveFriends(Json& friends, int count)
{
    friends["ids"] = Json::array();
    for (int i = 0; i < count; ++i)
        friends["ids"].push_back(kFirstPerson + i);
}

SHARE("newPlayer", "friends")
{
    // Each list contains ids of players: those who have sent the player a friend request, those to whom the player has
    // sent one, and those to whom the player has sent a gift or a like.
    for (auto* list : {"asking", "asked", "gifted", "liked"})
        answer["friends"][list] = Json::array();
    giveFriends(answer["friends"], 9);
    answer["systemParams"].update({{"client.giftsConfig.playerGiftMinimumIntervalInMins", "1440"},
        {"client.giftsConfig.playerMaxGiftsToClaimPerDay", "20"}});
}

// Returns friend requests. Their ids are high, so that they differ from the ids of other messages in the inbox.
static Json requestsOf(Game& game, const char* list, const char* status)
{
    Json requests = Json::array();
    for (int id : game.player["friends"][list]) {
        Json person = personOf(game, id);
        // The time is always an hour before the current call, because the lists hold no times.
        requests.push_back(wire("Dc9V",
            {{"id", 1'000'000 + id}, {"userId", id}, {"firstName", person["firstName"]},
                {"lastName", person["lastName"]}, {"profileImageUrl", person["imageUrl"]},
                {"userRelationStatus", status}, {"requestTime", game.now() - kHour}}));
    }
    return requests;
}

static Json activities(Game& game)
{
    Json list = Json::array();
    // These twelve people begin at the seventh, so three of them are among the nine friends that a
    // new player has.
    for (int id = kFirstPerson + 6; id < kFirstPerson + 18; ++id) {
        Json person = personOf(game, id);
        // The remainder by 4 makes the activities exclusive: 0 plays roulette, 1 blackjack, 2 is
        // in slot room 1, and 3 plays nothing.
        list.push_back(wire("Rm5S",
            {{"userId", id}, {"playerOnline", id % 3 != 0}, {"firstName", person["firstName"]},
                {"lastName", person["lastName"]}, {"profileImage", person["imageUrl"]}, {"country", person["country"]},
                {"levelNumber", person["level"]}, {"vipLevelNumber", 1 + id % 3}, {"playingRoulette", id % 4 == 0},
                {"playingBlackjack", id % 4 == 1}, {"lastPlayingSlotRoomId", id % 4 == 2 ? 1 : 0}}));
    }
    return list;
}

SHARE("login", "friends")
{
    answer["friendRequests"] = requestsOf(game, "asking", "WaitingMe");
    for (auto& sent : requestsOf(game, "asked", "WaitingOther"))
        answer["friendRequests"].push_back(sent);
    answer["lastIncomingFriendRequestTime"] = game.now();
    answer["playersActivity"] = wire("1aH5", {{"playerActivityList", activities(game)}, {"minFriendsCount", 2}});
}

POLL("Roaw")
{
    // Only incoming requests count here. They are reported at each poll until the player accepts
    // or removes them.
    Json requests = requestsOf(game, "asking", "WaitingMe");
    return wire("bOAi",
        {{"hasNewRequests", !requests.empty()}, {"friendRequests", requests},
            {"lastIncomingFriendRequestTime", game.now()}});
}

CALL("playersActivityFacade.getPlayersActivity") { return wire("1y1E", {{"playerActivityList", activities(game)}}); }

CALL("userFacade.getUserFriendsData")
{
    Json users = Json::array();
    for (int id : game.player["friends"]["ids"])
        users.push_back(personOf(game, id));
    return wire("7hrd", {{"users", users}});
}

CALL("userFacade.addOrApproveFriend")
{
    Json& friends = game.player["friends"];
    int id = request.at("userId");
    // If the other player has already asked, this approves the request and makes both friends at
    // once. Otherwise it becomes a request by the player.
    if (takeFrom(friends["asking"], id))
        friends["ids"].push_back(id);
    // Checked after the approval, so a new friend isn't also put into "asked". Repeating the call
    // adds no second entry.
    bool isFriend = holds(friends["ids"], id);
    if (!isFriend && !holds(friends["asked"], id))
        friends["asked"].push_back(id);
    return wire("z1Pj", {{"userRelationStatus", isFriend ? "Friends" : "WaitingOther"}, {"user", personOf(game, id)}});
}

CALL("userFacade.removeFriendRelation")
{
    // Clearing the three lists lets one call end a friendship, decline a request or withdraw one.
    // Ids that aren't in a list are ignored.
    for (auto* list : {"ids", "asking", "asked"})
        takeFrom(game.player["friends"][list], request.at("userId"));
    return nullptr;
}

CALL("userFacade.sendToFriends")
{
    Json reached = Json::array();
    for (auto* key : {"userIds", "fbUserIds"})
        for (auto& id : request.value(key, Json())) {
            // Ids of both kinds are remembered, but only numeric ones are reported as reached. A
            // key that the request lacks gives null, over which the loop doesn't run.
            game.player["friends"]["gifted"].push_back(id);
            if (id.is_number())
                reached.push_back(id);
        }
    return wire("dnQN", {{"userIds", reached}});
}

CALL("userFacade.sendLike")
{
    // Repeated likes are kept, because the profile counts how often the id occurs.
    game.player["friends"]["liked"].push_back(request.at("userId"));
    return nullptr;
}

// ---- Profiles ----

CALL("userFacade.getPlayerProfile")
{
    int id = request.at("userId");
    bool isPlayer = id == game.player["user"]["id"];
    Json user = isPlayer ? userOf(game) : personOf(game, id), wins = game.player["wins"];
    double spins = user["lifetimeSpins"];
    // Wins of other people are derived from their spins. With 500 spins the total is 470,000; if
    // id % 700 is 10, the biggest win is the smaller of 156,500 and 50,000.
    if (!isPlayer)
        wins = {{"total", spins * 940}, {"biggest", std::floor(std::min(spins * 313, 500. * (90 + id % 700)))}};
    const Json& liked = game.player["friends"]["liked"];
    return wire("8Wla",
        {{"user", user},
            {"statistics",
                wire("CszZ",
                    {{"spinsCount", spins}, {"totalWins", wins["total"]}, {"biggestWin", wins["biggest"]},
                        {"likesCount", id % 23 + std::count(liked.begin(), liked.end(), id)}})}});
}

CALL("userFacade.updatePlayerName")
{
    std::string name = request.at("playerName");
    // The size counts bytes, so letters outside ASCII use up more than one of the 60.
    if (name.empty() || name.size() > 60)
        throw Refusal{"This name can't be used."};
    // The new name goes into the first name as a whole, so the last name is cleared; otherwise the
    // old one would still follow it.
    game.player["user"].update({{"firstName", name}, {"lastName", ""}});
    return nullptr;
}

CALL("userFacade.updateStatusLine")
{
    game.player["user"]["statusLine"] = request.at("statusLine");
    return nullptr;
}

SCENE("no-friends", "The player has no friends yet") { giveFriends(game.player["friends"], 0); }

SCENE("many-friends", "The player has 5,000 friends") { giveFriends(game.player["friends"], 5000); }

} // namespace sample
