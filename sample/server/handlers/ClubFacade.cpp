// Clubs. Each spin adds to the score of the player's club, whose members send gifts when the player asks for them.

#include "sample/server/handlers/Friends.h"
#include "sample/server/handlers/Scheduled.h"

namespace sample {

// Keeps the clubs in game.player["clubs"], which the scene fills, and answers the client's calls
// about them. A club's id is its position in "all" plus one, and "own" holds the id of the
// player's club or 0, so clubs must never be removed or reordered. Spins raise the club's score
// and a spin count; the count completes levels, whose prizes are then claimed. A forum message
// that asks for gifts receives one at the next poll, and claiming the gift pays it. Handlers
// change the stored state first and then build the answer with clubOf, which reads that state.
constexpr const char* kClubNames[] = {
    "High Rollers", "Lucky Sevens", "Night Owls", "Gold Diggers", "The Jokers", "Reel Friends", "Wild Bunch"};
// The scene pairs these with kClubNames by index, so this array must not be the shorter one.
constexpr const char* kLogos[] = {"crown", "seven", "owl", "ingots", "dice", "clover", "star"};
// kMostMembers is also the distance between the member ids of neighbouring clubs, so changing it
// gives the clubs other members.
constexpr int kClubLevels = 4, kSpinsForClubLevel = 3, kMostMembers = 8, kAskingMinutes = 60;
constexpr double kClubGift = 2000;
static double clubPrize(int level) { return 25'000. * level; }

static Json& clubs(Game& game) { return game.player["clubs"]; }
static Json& ownClub(Game& game)
{
    // Without this check, an "own" of 0 would wrap around to a huge index below.
    if (clubs(game)["own"] == 0)
        throw Refusal{"You aren't in a club."};
    return clubs(game)["all"][size_t(clubs(game)["own"]) - 1];
}
static double playerId(Game& game) { return game.player["user"]["id"]; }

// Builds the client's view of one club. The player's own club also gets the player as a member,
// the levels and the forum; for other clubs the levels stay empty and the forum is null.
static Json clubOf(Game& game, const Json& kept)
{
    bool isOwn = kept["id"] == clubs(game)["own"];
    Json players = Json::array(), levels = Json::array();
    auto addPlayer = [&](const Json& person) {
        players.push_back(wire("oyk1", {{"userId", person["id"]}, {"firstName", person["firstName"]}}));
    };
    // A club's members have consecutive ids: club 2 begins at kFirstPerson + 16. Since "others" is
    // at most 8, the ids of two clubs don't overlap.
    for (int member = 0; member < kept["others"]; ++member)
        addPlayer(personOf(game, kFirstPerson + int(kept["id"]) * kMostMembers + member));
    if (isOwn)
        addPlayer(game.player["user"]);
    for (int level = 1; isOwn && level <= kClubLevels; ++level) {
        // The progress is negative for a level that hasn't begun, which separates "NotStarted"
        // from an active level at 0. With 4 spins, level 1 gets 1.33, clamped to 1, level 2 gets
        // 0.33, and level 3 gets -0.67, which is sent as 0. The cast to double prevents an integer
        // division.
        double progress = std::clamp(double(clubs(game)["spins"]) / kSpinsForClubLevel - level + 1, -1., 1.);
        bool isClaimed = std::ranges::count(clubs(game)["claimed"], Json(level));
        levels.push_back(wire("qkzp",
            {{"levelNumber", level}, {"progress", std::max(progress, 0.)}, {"prize", clubPrize(level)},
                {"levelStatus",
                    isClaimed           ? "Claimed"
                        : progress >= 1 ? "CompletedNotClaimed"
                        : progress >= 0 ? "Active"
                                        : "NotStarted"}}));
    }
    // The rank is one more than the number of clubs with a higher score, so equal scores share a
    // rank: 900, 780 and 780 become 1, 2 and 2.
    auto isAhead = [&](auto& other) { return other["score"] > kept["score"]; };
    return wire("uIfr",
        {{"id", kept["id"]}, {"name", kept["name"]}, {"logo", wire("VtaE", {{"programName", kept["logo"]}})},
            {"rank", 1 + std::ranges::count_if(clubs(game)["all"], isAhead)}, {"score", kept["score"]},
            {"maxPlayers", kMostMembers}, {"players", players}, {"levels", levels},
            {"forumMessages", isOwn ? kept["forum"] : Json()}});
}

static Json groupOf(Game& game, size_t offset, size_t count)
{
    std::vector<Json> ranked;
    for (auto& kept : clubs(game)["all"])
        ranked.push_back(clubOf(game, kept));
    // The stable sort keeps clubs of equal rank in their stored order, so that consecutive pages
    // neither repeat nor skip one.
    std::ranges::stable_sort(ranked, [](auto& a, auto& b) { return a["rank"] < b["rank"]; });
    // Both limits are capped by the size. With 7 clubs, offset 5 and count 5 leave 2 clubs, and an
    // offset beyond the end gives an empty list. Without the cap below, resize would append null
    // entries.
    ranked.erase(ranked.begin(), ranked.begin() + ptrdiff_t(std::min(offset, ranked.size())));
    ranked.resize(std::min(count, ranked.size()));
    auto art = [](const char* name) { return std::string("gpu/core/events/club") + name + ".starpak"; };
    return wire("Owby",
        {{"programName", "clubs"}, {"goal", wire("Acb7", {{"description", "Every spin counts for your club"}})},
            {"clubs", ranked}, {"appPlayerClub", clubs(game)["own"] == 0 ? Json() : clubOf(game, ownClub(game))},
            {"unlockLevelNumber", clubs(game)["unlockLevel"]}, {"giftAskingIntervalInMinutes", kAskingMinutes},
            {"pakUrl", art("s")}, {"unlockPopupPakUrl", art("-unlocked")}, {"prizeClaimPopupPakUrl", art("-prize")},
            {"notificationPakUrl", art("-news")}});
}

// Pays the win, if there is one, and answers with the club. Callers must check the claim and
// update the state before this, because clubOf copies the state into the answer.
static Json changed(Game& game, const char* typeId, const Json& kept, double win = 0)
{
    game.pay(win);
    return wire(typeId, {{"club", clubOf(game, kept)}, {"winAmount", win}});
}

// The new id is the size before the insertion plus one, which keeps ids and positions in step. The
// returned reference points into "all", so adding another club can invalidate it.
static Json& addClub(Game& game, const std::string& name, const std::string& logo, int others, double score)
{
    Json& all = clubs(game)["all"];
    all.push_back({{"id", all.size() + 1}, {"name", name}, {"logo", logo}, {"others", others}, {"score", score},
        {"forum", Json::array()}});
    return all.back();
}

// Message ids follow the same scheme as club ids: position plus one. giftsOf relies on this to
// find a message.
static Json& post(Json& club, double userId, const std::string& text, bool asksForGifts)
{
    club["forum"].push_back(wire("INZf",
        {{"id", club["forum"].size() + 1}, {"userId", userId}, {"text", text}, {"asksForGifts", asksForGifts},
            {"gifts", Json::array()}}));
    return club["forum"].back();
}

// Must agree with the ids that clubOf gives to members, or messages and gifts would come from
// people outside the club.
static int firstMemberOf(const Json& club) { return kFirstPerson + int(club["id"]) * kMostMembers; }

SCENE("clubs", "There are clubs to join")
{
    game.player["clubs"] = {{"all", Json::array()}, {"own", 0}, {"spins", 0}, {"claimed", Json::array()},
        {"unlockLevel", 1}, {"askedAt", 0}};
    // The values fall with the index: the first club has 8 other members and a score of 900, the
    // last has 2 and a score of 180. So the first is full and can't be joined, and even the last
    // has the two members who write below.
    for (int club = 0; club < int(std::size(kClubNames)); ++club) {
        Json& added = addClub(game, kClubNames[club], kLogos[club], kMostMembers - club, 900 - 120 * club);
        post(added, firstMemberOf(added), "Welcome, everybody!", false);
        post(added, firstMemberOf(added) + 1, "Could you spare some coins?", true);
    }
    game.player["lobby"]["scheduled"].push_back(
        scheduled("xHzg", 3957, "LobbyControlPanelButton", "events/club-button", {{"buttonType", "CLUB"}}));
}

SHARE("login", "clubs")
{
    // This comes before any use of clubs(), which would add an empty "clubs" entry for a player
    // without clubs.
    if (!game.player.contains("clubs"))
        return;
    answer["appLoginClubData"] = wire(
        "pGv5", {{"clubGroups", Json::array({groupOf(game, 0, 5)})}, {"lastGiftAskingTime", clubs(game)["askedAt"]}});
    addSign(answer, 3958, "events/club-sign", "Room");
}

// ---- Joining and leaving ----

CALL("clubFacade.getClubs")
{
    return groupOf(game, request.at("object").at("offset"), request.at("object").at("count"));
}

CALL("clubFacade.getLogos")
{
    Json logos;
    for (auto* logo : kLogos)
        logos.push_back(wire("VtaE", {{"programName", logo}}));
    return wire("8GcT", {{"logos", logos}});
}

// Puts the player into a club. "others" doesn't count the player, so a club with 7 others still
// has one place.
static Json enter(Game& game, const char* typeId, const Json& club)
{
    if (clubs(game)["own"] != 0 || club["others"] >= kMostMembers)
        throw Refusal{"You can't join that club."};
    // Set before the answer is built, so that clubOf already treats the club as the player's own.
    clubs(game)["own"] = club["id"];
    return changed(game, typeId, club);
}

CALL("clubFacade.joinClub")
{
    // An id that belongs to no club makes at() throw; an id of 0 wraps around to a huge index and
    // throws, too.
    return enter(game, "6w2a", clubs(game)["all"].at(size_t(request.at("object").at("clubId")) - 1));
}

CALL("clubFacade.createClub")
{
    const Json& wish = request.at("object");
    return enter(game, "O5rM", addClub(game, wish.at("name"), wish.at("logo"), 0, 0));
}

CALL("clubFacade.leaveClub")
{
    // The reference is taken before "own" is cleared, because ownClub would refuse afterwards. The
    // answer then shows the club as a stranger sees it. The spin count and the claimed levels
    // belong to the player and are kept for the next club.
    Json& club = ownClub(game);
    clubs(game)["own"] = 0;
    return changed(game, "pfjq", club);
}

// ---- Levels ----

SHARE("spin", "clubs")
{
    if (!game.player.contains("clubs") || clubs(game)["own"] == 0)
        return;
    ownClub(game)["score"] = double(ownClub(game)["score"]) + 10;
    int spins = clubs(game)["spins"] = int(clubs(game)["spins"]) + 1;
    // Only the spins that complete a level bring news: the 3rd, 6th, 9th and 12th. Later spins
    // still raise the score.
    if (spins % kSpinsForClubLevel || spins > kClubLevels * kSpinsForClubLevel)
        return;
    Json news = wire("6fbG",
        {{"clubId", clubs(game)["own"]}, {"clubNotificationType", "Progress"}, {"notificationTime", game.now()},
            {"notificationLevelNumber", spins / kSpinsForClubLevel}, {"notificationLevelProgress", 1}});
    answer["clubsGameData"] = wire("0btF", {{"clubNotifications", Json::array({news})}});
}

PAYING_CALL("clubFacade.claimLevelPrize")
{
    int level = request.at("object").at("levelNumber");
    // Level 2 needs 6 spins. The range check also keeps clubPrize from being called with a level
    // that doesn't exist, and the last condition stops a second payment.
    if (level < 1 || level > kClubLevels || clubs(game)["spins"] < level * kSpinsForClubLevel
        || std::ranges::count(clubs(game)["claimed"], Json(level)))
        throw Refusal{"This prize isn't available."};
    // Recorded before the answer is built, so that it shows the level as "Claimed".
    clubs(game)["claimed"].push_back(level);
    return changed(game, "sjTt", ownClub(game), clubPrize(level));
}

// ---- The forum ----

CALL("clubFacade.postForumMessage")
{
    bool asks = request.at("object").at("asksForGifts");
    // Only requests for gifts have to wait an hour after the previous one; other messages can be
    // posted at any time.
    if (asks && game.now() < double(clubs(game)["askedAt"]) + kAskingMinutes * kMinute)
        throw Refusal{"You just asked for gifts."};
    if (asks)
        clubs(game)["askedAt"] = game.now();
    std::string text = request.at("object").at("text");
    post(ownClub(game), playerId(game), text.empty() ? "Could you spare some coins?" : text, asks);
    return changed(game, "fsdA", ownClub(game));
}

static Json& giftsOf(Game& game, const Json& request)
{
    return ownClub(game)["forum"].at(size_t(request.at("object").at("messageId")) - 1)["gifts"];
}

CALL("clubFacade.giveForumGift")
{
    // The player's own gift is stored as claimed already, so claimForumGift adds nothing for it.
    giftsOf(game, request)
        .push_back(wire("fhHx", {{"userId", playerId(game)}, {"coins", kClubGift}, {"claimed", true}}));
    return changed(game, "eKgA", ownClub(game));
}

PAYING_CALL("clubFacade.claimForumGift")
{
    double win = 0;
    // The exchange marks the gift as claimed and yields its former state, so a repeated call finds
    // nothing new and pays 0.
    for (auto& gift : giftsOf(game, request))
        if (!std::exchange(gift["claimed"], true))
            win += double(gift["coins"]);
    return changed(game, "WuXW", ownClub(game), win);
}

// When the player has asked for gifts, another member sends one before the next poll.
POLL("kF5Z")
{
    Json& club = ownClub(game);
    // A request gets a gift only while it has none, so repeated polls don't add more, even after
    // the gift was claimed. A club that the player has just created has no other member who could
    // send one.
    for (auto& message : club["forum"])
        if (message["userId"] == playerId(game) && message["asksForGifts"] && message["gifts"].empty()
            && club["others"] > 0)
            message["gifts"].push_back(
                wire("fhHx", {{"userId", firstMemberOf(club)}, {"coins", kClubGift}, {"claimed", false}}));
    return wire("xVjo", {{"club", clubOf(game, club)}});
}

POLL("I2Sd")
{
    // The news is copied out before it is erased, so it is delivered once; later polls return an
    // empty list.
    Json news = game.player.value("clubNews", Json::array());
    game.player.erase("clubNews");
    return wire("Adpr", {{"notifications", news}});
}

} // namespace sample
