// Matches between the player and one opponent: invitations, the opponent's spins and the result. Also the booster, a
// symbol that gives prizes in all contests.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Friends.h"
#include "sample/server/slots/Deal.h"

namespace sample {

// kWinFactor is applied to the entry fee. The two times are measured from the moment an invitation
// is made.
constexpr double kWinFactor = 1.8, kAnswerTime = 3 * kSecond, kInvitationLife = 2 * kMinute;
// Random opponents get ids from here on, which leaves the twenty ids before it to other people.
constexpr int kFirstStranger = kFirstPerson + 20;

// ---- The booster ----

static const Json kBoosters = {{"Spins1", wire("112", {{"extraSpins", 1}})},
    {"Spins2", wire("112", {{"extraSpins", 2}})}, {"Spins3", wire("112", {{"extraSpins", 3}})},
    {"Score250", wire("131", {{"scoreAddition", 250}})}, {"Score500", wire("131", {{"scoreAddition", 500}})},
    {"Score1000", wire("131", {{"scoreAddition", 1000}})}};

SHARE("newPlayer", "boosters")
{
    // "prepared" contains the prizes of the next spins in contests, or "" for a spin without a prize. When it is empty,
    // prizes are random. "match" and "tournament" are their probabilities in these contests.
    answer["boosters"] = {{"prepared", Json::array()}, {"match", 0.08}, {"tournament", 0.06}};
}

// Returns a row of the third reel whose symbol belongs to no win or feature, or -1 if there is none.
static int freeLine(const Json& result)
{
    // Searches from the last row upwards. A feature without "symbolLocations" occupies no cell.
    for (int line = int(result["resultReels"][2].size()); line-- > 0;) {
        Json cell = cellsOf({{2, line}})[0];
        if (std::ranges::none_of(result["spinResultFeatures"], [&](const Json& feature) {
                Json cells = feature.value("symbolLocations", Json::array());
                return std::find(cells.begin(), cells.end(), cell) != cells.end();
            }))
            return line;
    }
    return -1;
}

// Puts the booster on the reels. Its prize is added to the spin's "win", or sent to the contest as "extraSpins".
SHARE("contestSpin", "0 booster")
{
    // This has to run before the share "matches" below, which adds "win" to the score and
    // "extraSpins" to the spins left.
    Json &boosters = game.player["boosters"], &result = answer["spinResult"];
    std::string contest = answer["contest"], name;
    // A spin that is part of a respin gets no booster and uses up no prepared entry, so the
    // prepared prizes stay in step with the full spins.
    if (answer["isRespin"] || answer["respinFollows"] || freeLine(result) < 0)
        return;
    // Prepared entries go first, one for each spin. An entry "" is removed as well, and then the
    // empty name ends the function below.
    if (!boosters["prepared"].empty()) {
        name = boosters["prepared"][0];
        boosters["prepared"].erase(0);
    } else if (double chance = boosters.value(contest.substr(0, contest.find(' ')), 0.);
        chance > 0 && game.happens(chance)) {
        // Each of the six boosters is equally likely. The probability was looked up by the first
        // word of the contest, so "match 101" uses "match", and a contest without an entry gets 0.
        name = std::next(kBoosters.begin(), game.random(int(kBoosters.size()))).key();
    }
    if (name.empty())
        return;
    // An unknown name gives the prize of Score250 but keeps its own name as the id.
    Json prize = kBoosters.value(name, kBoosters["Score250"]);
    prize["id"] = name;
    int line = freeLine(result);
    // The symbol replaces one that no feature uses, so the wins already found for this spin stay
    // correct.
    result["resultReels"][2][size_t(line)] = "SMB";
    result["spinResultFeatures"].push_back(wire("119", {{"prize", prize}, {"symbolLocations", cellsOf({{2, line}})}}));
    answer["win"] = double(answer["win"]) + prize.value("scoreAddition", 0);
    // Written on every spin that gets a booster. It is 0 for a prize that only adds to the score.
    answer["extraSpins"] = prize.value("extraSpins", 0);
}

// ---- A match ----

SHARE("newPlayer", "matches")
{
    // The first id handed out is 101, as nextId() increases the counter before it returns it.
    answer["matches"] = {{"lastId", 100}, {"invitations", Json::array()}, {"played", Json::array()},
        // By the opponent's id: how often the player has won, and how often the opponent has.
        {"won", Json::object()}, {"spins", 10}, {"timeLimit", 10 * kMinute}, {"rivalPace", 4 * kSecond},
        // A spin of the opponent scores one of these, at random.
        {"rivalWins", {0, 0, 0, 0, 20, 50, 100, 150, 500}}, {"asksForRematch", true}, {"suggests", false},
        // Journeys use this to determine the next answers about invitations.
        {"statuses", Json::array()}};
    answer["systemParams"]["matches.WinFactor"] = Json(kWinFactor).dump();
}

static Json& stateOf(Game& game) { return game.player["matches"]; }

// Matches and invitations share this counter, so an id never stands for one of each.
static int nextId(Game& game) { return stateOf(game)["lastId"] = int(stateOf(game)["lastId"]) + 1; }

// Returns null if nothing fits. The pointer leads into the list itself, so it becomes invalid when
// an element is added or removed.
static Json* findIn(Json& list, const std::function<bool(Json&)>& fits)
{
    auto found = std::find_if(list.begin(), list.end(), fits);
    return found == list.end() ? nullptr : &*found;
}

// Returns the player's wins and then the opponent's. The id is turned into text because it is an
// object key, and an opponent not met before gives 0 and 0.
static Json winsAgainst(Game& game, const Json& opponent)
{
    return stateOf(game)["won"].value(opponent.dump(), Json{0, 0});
}

// A respin that is still due counts as a spin. Otherwise a match could end before the last win is
// added.
static bool hasSpins(const Json& match) { return match["left"] > 0 || match["respinFollows"]; }

// Only a match with spins left can be forfeited. A player who has used them all in time may return
// after the deadline and still win.
static bool isForfeited(Game& game, const Json& match) { return hasSpins(match) && game.now() >= match["deadline"]; }

// The opponent gets two extra spins with the fourth spin.
constexpr int kRivalsBoosterSpin = 4, kRivalsExtraSpins = 2;

// The opponent's progress is not stored. It follows from the time since the start and the wins
// rolled by beginMatch(), so it also advances while the player is away.
static Json rivalOf(Game& game, const Json& match)
{
    const Json& wins = match["rivalWins"];
    int all = int(wins.size());
    // With a pace of 4 seconds the first spin is complete after 8 seconds, and after 30 seconds 30
    // / 4 - 1 = 6.5 gives six spins. The limits keep the number between 0 and the length of the
    // list, which is also the end of the sum below.
    int played =
        int(std::clamp((game.now() - double(match["start"])) / double(match["rivalPace"]) - 1, 0., double(all)));
    // The extra spins stay hidden until they are won. In a match of ten spins, 7 remain after the
    // third, but 12 - 4 = 8 after the fourth.
    bool isBoosted = all > int(match["spins"]) && played >= kRivalsBoosterSpin;
    Json person = personOf(game, match["opponent"]);
    return wire("254",
        {{"userId", person["id"]}, {"playerName", person["firstName"]}, {"profileImageUrl", person["imageUrl"]},
            {"playerLevelNumber", person["level"]}, {"spinsPlayed", played},
            {"spinRemaining", (isBoosted ? all : int(match["spins"])) - played},
            {"score",
                std::accumulate(
                    wins.begin(), wins.begin() + played, 0., [](double sum, auto& win) { return sum + double(win); })},
            {"wonBooster", isBoosted && played == kRivalsBoosterSpin},
            {"matchesWonAgainstOpponent", match["wonBefore"][1]}});
}

// Describes a match as it stands now and decides its result. Calling it changes nothing, and the
// payment relies on the amount computed here.
static Json dataOf(Game& game, const Json& match)
{
    const Json& user = game.player["user"];
    Json rival = rivalOf(game, match);
    // The order matters. A forfeit is decided even if the opponent still has spins, and the scores
    // are compared only when neither side has any left.
    std::string result = isForfeited(game, match)       ? "TechnicalLoss"
        : hasSpins(match) || rival["spinRemaining"] > 0 ? "MatchNotEnded"
        : match["score"] == rival["score"]              ? "Tie"
        : match["score"] > rival["score"]               ? "Win"
                                                        : "Loss";
    // The comparison with "Tie" serves as the factor 1 or 0. A fee of 5000 therefore returns 9000
    // for a win, 5000 for a tie and 0 otherwise.
    Json own = wire("254",
        {{"userId", user["id"]}, {"playerName", user["firstName"]}, {"playerLevelNumber", user["level"]},
            {"spinsPlayed", match["played"]}, {"spinRemaining", result == "TechnicalLoss" ? 0 : int(match["left"])},
            {"score", match["score"]}, {"matchesWonAgainstOpponent", match["wonBefore"][0]},
            {"matchWinAmount", std::floor(double(match["fee"]) * (result == "Win" ? kWinFactor : result == "Tie"))}});
    return wire("247",
        {{"matchId", match["id"]}, {"roomId", match["roomId"]}, {"userEntryFee", match["fee"]},
            {"matchUserDataList", {own, rival}}, {"matchUserResult", result}});
}

// Adds a match without charging the fee, which is up to the caller. The reference holds until the
// next match is added.
static Json& beginMatch(Game& game, int opponent, double roomId, double fee)
{
    Json& state = stateOf(game);
    int spins = state["spins"];
    Json wins = Json::array();
    // All wins of the opponent are rolled now, so that later polls agree with each other. Ten
    // spins need twelve values, while a match of three spins never reaches the booster and needs
    // three.
    for (int i = 0; i < spins + (spins >= kRivalsBoosterSpin ? kRivalsExtraSpins : 0); ++i)
        wins.push_back(state["rivalWins"][size_t(game.random(int(state["rivalWins"].size())))]);
    // The settings are copied into the match, so changing them later does not affect one that is
    // running. "wonBefore" likewise keeps the record from before this match, even after the result
    // has been counted.
    state["played"].push_back({{"id", nextId(game)}, {"roomId", roomId}, {"fee", fee}, {"opponent", opponent},
        {"start", game.now()}, {"deadline", game.now() + double(state["timeLimit"])}, {"spins", spins}, {"left", spins},
        {"played", 0}, {"score", 0}, {"respinFollows", false}, {"rivalWins", wins}, {"rivalPace", state["rivalPace"]},
        {"wonBefore", winsAgainst(game, opponent)}, {"isSeated", true}, {"isPaid", false}});
    return state["played"].back();
}

// For ids that must exist: an unknown one is refused, whereas matchInRoom() returns null when
// there is nothing.
static Json& matchWithId(Game& game, const Json& id)
{
    if (Json* match = findIn(stateOf(game)["played"], [&](Json& one) { return one["id"] == id; }))
        return *match;
    throw Refusal{"There is no such match."};
}

// Returns the match that the player plays in this room, if any. When its time is up, the player can still spin without
// an effect, until the client knows the result.
static Json* matchInRoom(Game& game, const Json& roomId)
{
    // A match stops occupying its room when its spins are used up, when it is paid or when the
    // player is no longer seated in it. The first match that fits is returned, so there should be
    // at most one per room.
    return findIn(stateOf(game)["played"], [&](Json& match) {
        return match["roomId"] == roomId && hasSpins(match) && match["isSeated"] && !match["isPaid"];
    });
}

// Returns the match to which the current spin or room login belongs, or null.
static Json* matchInPlay(Game& game)
{
    std::string contest = game.player.value("contest", "");
    // The contest "match 101" becomes the number 101. Parsing is needed because the ids are stored
    // as numbers, and text would not equal them.
    return contest.starts_with("match ") ? &matchWithId(game, Json::parse(contest.substr(6))) : nullptr;
}

static Json roomPartOf(Game& game, const Json& match)
{
    return wire("97", {{"matchInvitationId", -1}, {"matchData", dataOf(game, match)}});
}

SHARE("contestOf", "matches")
{
    Json* match = matchInRoom(game, request.at("roomId"));
    // Entering the room after the deadline ends the seat, so the room opens without the match. A
    // spin after the deadline still belongs to it, and contestSpin then leaves the score alone.
    if (match && !answer["isSpin"] && isForfeited(game, *match))
        (*match)["isSeated"] = false;
    else if (match && answer["contest"] == "")
        answer["contest"] = "match " + (*match)["id"].dump();
}

SHARE("contestSpin", "matches")
{
    Json* match = matchInPlay(game);
    if (!match || isForfeited(game, *match))
        return;
    // A respin adds its win to the score but does not count as a spin.
    int spun = !answer["isRespin"];
    // With 5 spins left, a spin that wins the booster Spins2 leaves 5 - 1 + 2 = 6. "respinFollows"
    // keeps the match alive when the last spin leads to a respin.
    match->update(
        {{"score", double((*match)["score"]) + double(answer["win"])}, {"played", int((*match)["played"]) + spun},
            {"left", int((*match)["left"]) - spun + answer.value("extraSpins", 0)},
            {"respinFollows", answer["respinFollows"]}});
}

SHARE("spin", "matches")
{
    Json* match = matchInPlay(game);
    if (!match)
        return;
    answer["roomState"]["roomStateMatch"] = roomPartOf(game, *match);
    // When a spin answers with several room states, only the last one carries the match.
    if (answer.contains("roomStates"))
        answer["roomStates"].back()["roomStateMatch"] = roomPartOf(game, *match);
}

// Ended matches stay in this list until the client acknowledges them. That is how a player learns
// of results from the time away.
static Json activeMatches(Game& game)
{
    Json all = Json::array();
    for (auto& match : stateOf(game)["played"])
        if (!match["isPaid"])
            all.push_back(dataOf(game, match));
    return all;
}

CALL("orvixMatchFacade.getUserActiveMatches") { return wire("260", {{"activeMatches", activeMatches(game)}}); }

POLL("259") { return game.call("orvixMatchFacade.getUserActiveMatches", request); }

CALL("orvixMatchFacade.getMatchData")
{
    // The first reading of "matchId" uses at(), so a request without it fails before the second
    // reading.
    return wire("249",
        {{"matchId", request.at("matchId")}, {"matchData", dataOf(game, matchWithId(game, request["matchId"]))}});
}

POLL("248") { return game.call("orvixMatchFacade.getMatchData", request); }

// ---- Invitations ----

static Json& addInvitation(Game& game, int opponent, double roomId, bool isIncoming)
{
    // Invitations in both directions share one list, told apart by "isIncoming". The returned
    // reference lets callers adjust the entry, but only until another one is added.
    Json& invitations = stateOf(game)["invitations"];
    invitations.push_back({{"id", nextId(game)}, {"opponent", opponent}, {"roomId", roomId}, {"isIncoming", isIncoming},
        {"since", game.now()}, {"status", "Pending"}, {"isRandom", false}});
    return invitations.back();
}

PAYING_CALL("orvixMatchFacade.acknowledgeMatchEnded")
{
    Json& match = matchWithId(game, request.at("matchId"));
    // The result has to be taken before the record changes, and the same data provides the amount
    // to pay.
    Json data = dataOf(game, match), result = data["matchUserResult"];
    if (result == "MatchNotEnded")
        throw Refusal{"The match has not ended."};
    // Marks the match as paid and checks the old mark in one step. A repeated request gets the
    // balance again but neither money nor another entry in the record.
    if (!std::exchange(match["isPaid"], true)) {
        game.pay(data["matchUserDataList"][0]["matchWinAmount"]);
        Json wins = winsAgainst(game, match["opponent"]);
        // A tie counts for both sides: a record of 2 to 1 becomes 3 to 2. A win makes it 3 to 1,
        // and a loss or forfeit 2 to 2.
        stateOf(game)["won"][match["opponent"].dump()] = {
            int(wins[0]) + (result == "Win" || result == "Tie"), int(wins[1]) + (result != "Win")};
        // The invitation to a rematch starts five seconds in the future. Until then its age is
        // negative, and isOpen() hides it.
        if (result == "Win" && stateOf(game)["asksForRematch"])
            addInvitation(game, match["opponent"], match["roomId"], true)["since"] = game.now() + 5 * kSecond;
    }
    return wire("266", {{"matchId", match["id"]}, {"userBalance", game.balance()}});
}

static bool isOpen(Game& game, const Json& invitation)
{
    // The age must be at least 0 and below kInvitationLife, so an invitation is closed at exactly
    // two minutes.
    double age = game.now() - double(invitation["since"]);
    return invitation["status"] == "Pending" && age >= 0 && age < kInvitationLife;
}

static Json* invitationOf(Game& game, const Json& request)
{
    return findIn(
        stateOf(game)["invitations"], [&](Json& one) { return one["id"] == request.at("matchInvitationId"); });
}

// Brings an invitation up to date. Every fifth friend always declines.
static void moveOn(Game& game, Json& invitation, double bet)
{
    // For an incoming invitation the player's own request is the answer, so it takes effect at
    // once. An invited opponent takes kAnswerTime.
    bool hasAnswered = invitation["isIncoming"] || game.now() >= double(invitation["since"]) + kAnswerTime;
    // Friends whose id is divisible by five decline. Random opponents are exempt, so a search does
    // not fail for this reason.
    bool declines = !invitation["isIncoming"] && !invitation["isRandom"] && int(invitation["opponent"]) % 5 == 0;
    // A forfeited match does not block a new one in the same room. One that can still be played
    // does, and this is checked before the bet and the age.
    if (Json* running = matchInRoom(game, invitation["roomId"]); running && !isForfeited(game, *running)) {
        invitation["status"] = "CancelledInvitingAppUserHasActiveMatchInRoom";
    } else if (bet > game.balance() || !(bet > 0)) {
        // A bet of zero or less is treated like one that the balance does not cover.
        invitation["status"] = "CancelledInsufficientFunds";
    } else if (!isOpen(game, invitation) || (hasAnswered && declines)) {
        // An invitation that has expired ends with the same status as one that was declined.
        invitation["status"] = "Rejected";
    } else if (hasAnswered) {
        // The forfeited match must give up its seat first. It comes earlier in the list, so
        // matchInRoom() would keep finding it instead of the new one.
        if (running)
            (*running)["isSeated"] = false;
        game.charge(bet);
        invitation["status"] = "Approved";
        // answerAbout() needs this id for every approved invitation, so the status and the id have
        // to be set together.
        invitation["matchId"] = beginMatch(game, invitation["opponent"], invitation["roomId"], bet)["id"];
    }
}

static Json answerAbout(Game& game, const Json& invitation)
{
    Json answer = wire("251", {{"id", invitation["id"]}, {"status", invitation["status"]}});
    // Only an approved invitation has a "matchId", and only then does the client get the room with
    // the new match.
    if (invitation["status"] == "Approved")
        answer["roomState"] = wire("95",
            {{"user", userOf(game)}, {"roomId", invitation["roomId"]},
                {"roomStateMatch", roomPartOf(game, matchWithId(game, invitation["matchId"]))}});
    return answer;
}

static Json watch(Game& game, Json& invitation, double bet)
{
    // Prepared statuses replace the normal course, one for each call. This path returns before
    // moveOn(), so it neither charges the bet nor begins a match.
    if (Json& statuses = stateOf(game)["statuses"]; !statuses.empty()) {
        Json status = statuses[0];
        statuses.erase(0);
        // "NotExist" is only reported for an incoming invitation and not stored, so the invitation
        // itself keeps its status.
        if (!invitation["isIncoming"] || status != "NotExist")
            invitation["status"] = status;
        return wire("251", {{"id", invitation["id"]}, {"status", status}});
    }
    // A status other than "Pending" is final here. Watching an approved invitation again therefore
    // does not charge the bet twice.
    if (invitation["status"] == "Pending")
        moveOn(game, invitation, bet);
    return answerAbout(game, invitation);
}

static Json unknown(const Json& request)
{
    return wire("251", {{"id", request["matchInvitationId"]}, {"status", "NotExist"}});
}

CALL("orvixMatchFacade.inviteMatch")
{
    // A negative id asks for a random opponent, who is then one of the 30 ids from kFirstStranger
    // on.
    bool isRandom = request.at("opponentUserId") < 0;
    Json& invitation = addInvitation(game, isRandom ? kFirstStranger + game.random(30) : int(request["opponentUserId"]),
        game.machineOfRoom(request.at("roomId")).roomId, false);
    // This must be set before watch(), because moveOn() would otherwise let a stranger with an id
    // divisible by five decline.
    invitation["isRandom"] = isRandom;
    // The opponent needs kAnswerTime, so this first look leaves the invitation pending or ends it,
    // but does not begin a match.
    return watch(game, invitation, request.at("betAmount"));
}

PAYING_CALL("orvixMatchFacade.watchMatchInvitation")
{
    Json* invitation = invitationOf(game, request);
    // A match begins during one of these calls and not by itself when the answer is due. The bet
    // of that call is the one that is charged.
    return invitation ? watch(game, *invitation, request.at("betAmount")) : unknown(request);
}

// Ends an invitation, unless the match has already begun.
static Json withdraw(Game& game, const Json& request, const char* status, bool alsoIncoming)
{
    Json* invitation = invitationOf(game, request);
    if (!invitation)
        return unknown(request);
    // An approved invitation stays as it is, since its fee is charged and its match exists.
    // Without alsoIncoming, invitations from others are left alone too.
    if ((*invitation)["status"] != "Approved" && (alsoIncoming || !(*invitation)["isIncoming"]))
        (*invitation)["status"] = status;
    return answerAbout(game, *invitation);
}

CALL("orvixMatchFacade.cancelOrRejectMatchInvitation") { return withdraw(game, request, "CancelledByUser", true); }

// Closing the view of an incoming invitation does not decline it, so it stays open until it
// expires.
CALL("orvixMatchFacade.unwatchMatchInvitation") { return withdraw(game, request, "CancelledByUser", false); }

CALL("orvixMatchFacade.rejectMatchInvitation") { return withdraw(game, request, "Rejected", true); }

// Invitations that the player has sent are left out, as are those whose time has not come or has
// passed.
static Json openIds(Game& game)
{
    Json ids = Json::array();
    for (auto& invitation : stateOf(game)["invitations"])
        if (invitation["isIncoming"] && isOpen(game, invitation))
            ids.push_back(invitation["id"]);
    return ids;
}

POLL("261") { return wire("262", {{"openMatchInvitationIds", openIds(game)}}); }

CALL("orvixMatchFacade.getOpenMatchInvitations")
{
    Json list = Json::array();
    for (auto& id : request.at("openMatchInvitationIds")) {
        Json* invitation = invitationOf(game, {{"matchInvitationId", id}});
        // An invitation can expire between the poll that named it and this request, so such ids
        // are skipped and do not make the whole call fail.
        if (!invitation || !isOpen(game, *invitation))
            continue;
        Json person = personOf(game, (*invitation)["opponent"]), wins = winsAgainst(game, person["id"]);
        list.push_back(wire("258",
            {{"matchInvitationId", id}, {"opponentUserId", person["id"]}, {"opponentName", person["firstName"]},
                {"opponentProfileImageUrl", person["imageUrl"]}, {"opponentLevel", person["level"]},
                {"roomId", (*invitation)["roomId"]}, {"matchesWonByAppUser", wins[0]},
                {"matchesWonByOpponent", wins[1]}}));
    }
    return wire("264", {{"invitations", list}});
}

// ---- Logins ----

SHARE("staticData", "matches")
{
    for (auto& room : answer["rooms"])
        if (room["roomType"] == "SlotMachine")
            room["supportMatch"] = game.machineOfRoom(room["id"]).row.value("matches", true);
}

SHARE("login", "matches")
{
    Json steps = {
        wire("253", {{"minLevel", 1}, {"multiplier", 1}}), wire("253", {{"minLevel", 20}, {"multiplier", 4}})};
    Json definition = wire(
        "250", {{"id", 1}, {"entryFee", 5000}, {"roomId", game.machine("Fish").roomId}, {"levelDefinitions", steps}});
    // The active matches include those that ended while the player was away and are not yet
    // acknowledged.
    answer["appLoginMatchData"] = wire("67",
        {{"activeMatches", activeMatches(game)}, {"openInvitationIds", openIds(game)}, {"matchMaxBetMultiplier", 10},
            {"matchDefinitions", Json::array({definition})}});
}

SHARE("roomLogin", "matches")
{
    // Restores the match when the player returns to its room. The suggestions below do not depend
    // on it.
    if (Json* match = matchInPlay(game))
        answer["roomState"]["roomStateMatch"] = roomPartOf(game, *match);
    // Suggestions are off for new players, and the scene "match" turns them on.
    if (!stateOf(game)["suggests"])
        return;
    Json users = Json::array();
    for (int id : {kFirstStranger, kFirstStranger + 1}) {
        Json person = personOf(game, id);
        users.push_back(wire(
            "255", {{"userId", id}, {"playerName", person["firstName"]}, {"profileImageUrl", person["imageUrl"]}}));
    }
    answer["matchSuggestion"] = wire("89",
        {{"matchUserList", users}, {"minLevel", 3}, {"firstTimeEverInSecs", 2}, {"intervalListInSecs", {4, 10}},
            {"defaultIntervalInSecs", 60}, {"suggestionDisplayTimeInMs", 6000}});
}

// ---- Scenes ----

SCENE("match", "A match of five spins that is easy to win, with two boosters. Rooms suggest opponents")
{
    // Five spins give the opponent seven with the booster, so its score is at most 7 * 20 = 140.
    stateOf(game).update({{"spins", 5}, {"rivalWins", {10, 20}}, {"suggests", true}});
    // The second spin brings two more spins and the fourth 1000 points, which alone beats the
    // opponent. The probability 0 prevents random boosters after the prepared ones.
    game.player["boosters"].update({{"prepared", {"", "Spins2", "", "Score1000"}}, {"match", 0}});
    game.player["lobby"]["lists"]["Tournaments"][0].push_back(
        wire("9v38", {{"matchDefinitionId", 1}, {"minimumXpLevelNumber", 1}}));
}

SCENE("match-invitations", "Three friends ask for a match")
{
    for (int i = 0; i < 3; ++i)
        addInvitation(game, kFirstPerson + i, game.machine("Fish").roomId, true);
}

SCENE("match-statuses", "Seven searches for an opponent fail, each for another reason")
{
    // Each look at an invitation uses up one of these, and inviting already counts as the first
    // look.
    stateOf(game)["statuses"] = {"Rejected", "NotExist", "CancelPending", "Pending", "CancelledByUser",
        "CancelledInsufficientFunds", "CancelledInvitingAppUserHasActiveMatchInRoom"};
}

SCENE("match-running", "The player is in the middle of a match in the room Fish")
{
    // The 7 spins played and 3 left add up to the usual ten. The start stays at the current time,
    // so the opponent still has all its spins ahead.
    beginMatch(game, kFirstPerson, game.machine("Fish").roomId, 10000)
        .update({{"played", 7}, {"left", 3}, {"score", 420}});
}

SCENE("matches-ended", "While the player was away, one match was won, one tied and one forfeited")
{
    // These settings have to come before beginMatch(), which rolls the wins. The opponent then
    // scores 12 * 50 = 600 in every match. Without rematches, acknowledging the win brings no new
    // invitation.
    stateOf(game).update({{"rivalWins", {50}}, {"asksForRematch", false}});
    int opponent = kFirstPerson;
    // Against 600 points, 900 wins and 600 ties. The third match has 4 spins left after its
    // deadline and is forfeited. The start an hour ago gives the opponent time for all its spins.
    for (auto [score, left] : {std::pair{900, 0}, {600, 0}, {0, 4}})
        beginMatch(game, opponent++, game.machine("Fish").roomId, 10000)
            .update(
                {{"start", game.now() - kHour}, {"deadline", game.now() - kMinute}, {"score", score}, {"left", left}});
}

} // namespace sample
