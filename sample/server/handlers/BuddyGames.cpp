// The rewards and mini-games of the buddy team. Prizes grow with the wish "bet", which is an amount of energy.

#include "sample/server/handlers/Buddies.h"
#include "sample/server/handlers/Collections.h"
#include "sample/server/handlers/Friends.h"
#include "sample/server/handlers/MiniGames.h"

namespace sample {

// Mini-games here book their rewards on the player while they build the answer, so the balance has
// changed by the time the client shows them. The strike and the raid take two steps: the mini-game
// stores its wishes as a session in the team, and a later call checks the session's id, erases it
// and pays. Coin prizes are the wished bet times 2,000 times a number of bets, so 10 bets at bet 3
// are 60,000 coins. The scenes at the end queue games for the next spins or attach one to the
// login.
static double coinsFor(const Json& wishes, double bets) { return wishes.value("bet", 1.) * kCoinsForEnergy * bets; }

static Json rivals(Game& game, const char* typeId, int first, int count)
{
    Json all = Json::array();
    for (int i = 0; i < count; ++i)
        all.push_back(rivalOf(game, typeId, kFirstPerson + first + i));
    return all;
}

// ---- Rewards ----

static Json paid(Game& game, const char* typeId, double coins, int energy, int gems)
{
    // Books exactly the amounts that the answer reports. Callers that pass an empty typeId drop
    // the answer and want only the booking.
    game.pay(coins);
    addEnergy(game, energy);
    addGems(game, gems);
    return wire(typeId, {{"winAmount", coins}, {"energy", energy}, {"gems", gems}});
}

MINI_GAME("MirtazRewards") { return paid(game, "lSmJ", coinsFor(request, 10), 35, 5); }

// Adds to the buddy's count, which starts at 0 if there is no entry. "cards" must already be an
// object, since Json::value throws on null.
static void addCards(Game& game, const std::string& buddy, int cards)
{
    teamOf(game)["cards"][buddy] = teamOf(game)["cards"].value(buddy, 0) + cards;
}

// Wishes: "royal" adds every other kind of reward and changes the art. "prize" is the kind of a mini-game that is in
// the chest.
MINI_GAME("MirtazChest")
{
    Json& team = teamOf(game);
    Json chest = paid(game, "UB1q", coinsFor(request, 15), 10, 0);
    // Books five cards and reports the same five in the answer, so both numbers must change
    // together.
    auto addBooster = [&](const std::string& buddy, bool unlocks) {
        addCards(game, buddy, 5);
        chest["boosterAwards"].push_back(
            wire("LSvl", {{"programName", buddy}, {"cards", 5}, {"buddyUnlocked", unlocks}}));
    };
    // Needs at least one unlocked buddy. The draw comes before "leo" is unlocked below, so a royal
    // chest that unlocks him can't also draw him here.
    addBooster(team["unlocked"][size_t(game.random(int(team["unlocked"].size())))], false);
    if (request.value("royal", false)) {
        // The update overwrites the 0 gems that paid() reported. The lines after it book the same
        // 20 gems, 10 capacity and 1 refill on the player.
        chest.update({{"gems", 20}, {"energyMaxCapacityAddition", 10}, {"energyRefillAddition", 1},
            {"pakUrl", "gpu/core/minigames/mirtaz-chest-skin-royal.starpak"}});
        addGems(game, 20);
        team.update({{"capacity", int(team["capacity"]) + 10}, {"refill", int(team["refill"]) + 1}});
        unlockBuddy(game, "leo");
        addBooster("leo", true);
    }
    if (request.contains("prize"))
        chest["prizedMiniGame"] = awardMiniGame(game, request["prize"]);
    return chest;
}

MINI_GAME("BuddyUnlock")
{
    // An error wish returns before anything is unlocked.
    if (request.contains("error"))
        return wire("AEbd", {{"error", request["error"]}});
    std::string name = request.value("buddy", "momo");
    // Unlocking comes first, so that buddyOf describes the buddy as the player now has it.
    unlockBuddy(game, name);
    return wire("AEbd", {{"buddyProgramName", name}, {"buddy", buddyOf(game, name)}});
}

// With the wish "buddy", the award is cards for that buddy. Otherwise, the player gets the rewards of a level once
// more.
MINI_GAME("LastActionAward")
{
    if (request.contains("buddy")) {
        // The client gets the amount as text, so this 2 and the "2" below belong together.
        addCards(game, request["buddy"], 2);
        return wire("fPKC",
            {{"actionType", "LootBoxAttackCard"}, {"featureViewType", "NoArt"},
                {"properties", {{"buddy", request["buddy"]}, {"addition", "2"}}}});
    }
    paid(game, "", 25'000, 20, 0);
    return wire("fPKC", {{"actionType", "LevelUp"}, {"properties", {{"coins", "25000"}, {"energy", "20"}}}});
}

// The wish "how" can be "flying" (the packs fly to the album) or "opened" (a single pack is opened at once).
MINI_GAME("StickerPack")
{
    // The result is dropped here. The album for the client is fetched again at the end, after the
    // packs have changed.
    albumOf(game);
    std::string how = request.value("how", "");
    // The quantity 3 has to match the number of packs that is added to the album below.
    Json award = wire("EymH", {{"stickerPackId", 1}, {"quantity", how == "opened" ? 1 : 3}});
    if (how == "opened") {
        // This award brings no coins, so the player keeps spare stickers instead of selling them.
        Json& opened = award["openPacksResponse"] = openStickerPack(game);
        // Clears the win in the answer and books its negative. With a win of 500, the client sees
        // 0 and game.pay gets -500.
        game.pay(-double(std::exchange(opened["winAmount"], 0)));
        for (Json& pick : opened["picks"])
            pick.erase("sale");
    } else {
        game.player["album"]["packs"] = int(game.player["album"]["packs"]) + 3;
    }
    if (!how.empty())
        award["pakUrl"] = "gpu/core/minigames/sticker-pack-" + how + ".starpak";
    award["stickerAlbum"] = albumOf(game);
    return award;
}

// ---- The battle ----

// The wish "wins" determines whether the player wins.
MINI_GAME("BattleBonus")
{
    Json own, rival = rivalOf(game, "QeaQ", kFirstPerson + game.random(20));
    // Picks the strongest unlocked buddy; among equals, the first one stays. At least one must be
    // unlocked, or reading the attack power below would throw.
    for (std::string name : teamOf(game)["unlocked"])
        if (Json buddy = buddyOf(game, name); own.is_null() || buddy["attackPower"] > own["attackPower"])
            own = buddy;
    // The chance is drawn even if the wish is present, because the default is evaluated first.
    bool wins = request.value("wins", game.happens(0.6));
    Json other = buddyOf(game, kBuddies[3 + game.random(4)]);
    // The outcome shows in the attack powers, which differ by 5 to 24. If the player's buddy has
    // 100, the rival gets 76 to 95 when the player wins and 105 to 124 when the player loses.
    other.update({{"id", "rival"}, {"unlocked", true}, {"freezeData", nullptr},
        {"attackPower", double(own["attackPower"]) + (wins ? -1 : 1) * (5 + game.random(20))}});
    own["freezeData"] = nullptr;
    Json battle = wire("MY9L",
        {{"playerBuddy", own}, {"opponentBuddy", other}, {"opponentName", rival["firstName"]},
            {"opponentImageUrl", rival["profileImageUrl"]}, {"opponentMirtazProgramNames", kBuddies}});
    // At bet 1, a win brings the 20,000 coins of MirtazRewards with its energy and gems, and a
    // defeat brings 4,000 coins.
    if (wins)
        battle["prizedMiniGame"] = awardMiniGame(game, "MirtazRewards", {{"bet", request.value("bet", 1.)}});
    else
        game.pay(battle["consolationCoins"] = coinsFor(request, 2));
    return battle;
}

// ---- Games that depend on the player's choice. Of each kind, only the latest game is open ----

static std::string openSession(Game& game, const char* kind, Json wishes)
{
    // Stores the wishes together with the id, so that the later call can still read the bet and
    // the prize. Opening a game overwrites the last one of its kind, whose id is then refused.
    wishes["id"] = std::string(kind) + "-" + std::to_string(game.random(1'000'000));
    return (teamOf(game)[kind] = wishes)["id"];
}

// Returns a copy, so callers can erase the stored session and go on reading it. A session that was
// never opened, is already claimed or has been replaced is refused.
static Json sessionOf(Game& game, const char* kind, const Json& request)
{
    Json session = teamOf(game).value(kind, Json());
    if (session.is_null() || session["id"] != request.at("object").at("sessionId"))
        throw Refusal{"This game is over."};
    return session;
}

// Turns an object into two parallel lists, where keys[i] belongs to values[i]. Objects are passed
// on as they are; strings and other plain values are wrapped in a typed object.
static Json mapOf(const Json& members)
{
    Json map = wire("uFrg", {{"keys", Json::array()}, {"values", Json::array()}});
    for (auto& [key, value] : members.items()) {
        map["keys"].push_back(key);
        map["values"].push_back(
            value.is_object() ? value : wire(value.is_string() ? "Pmko" : "arvp", {{"value", value}}));
    }
    return map;
}

static Json strikeOn(Game& game, int victim)
{
    Json strike = wire("TB4W", {{"victim", rivalOf(game, "QeaQ", victim)}});
    for (int i = 0; i < 3; ++i) {
        // Steps of two through seven buddies give three different ones. If the victim's id leaves
        // a remainder of 5, they are numbers 5, 0 and 2. The same victim always shows the same
        // three.
        Json buddy = buddyOf(game, kBuddies[size_t(victim + 2 * i) % std::size(kBuddies)]);
        strike["attackedMirtaz"].push_back(
            wire("Y95b", {{"name", buddy["name"]}, {"programName", buddy["programName"]}}));
    }
    return strike;
}

// Wishes: "outcome" is "hit", "SHIELD" or another reason to reject the attack. "prize" is the kind of a mini-game that
// is won instead of coins.
MINI_GAME("BuddyStrike")
{
    Json strike = strikeOn(game, kFirstPerson + 30);
    // The victim has offset 30, which lies outside both lists: revenge uses offsets 0 and 1,
    // friends 10 to 17.
    strike.update({{"sessionId", openSession(game, "strike", request)}, {"revengeList", rivals(game, "QeaQ", 0, 2)},
        {"appFriends", rivals(game, "QeaQ", 10, 8)}});
    if (request.contains("prize"))
        strike["prizedMiniGamePakUrl"] = miniGamePackage(request["prize"]);
    return strike;
}

CALL("buddyStrikeFacade.replaceVictim")
{
    // Called only for its refusal. The session stays open and doesn't record the new victim,
    // because the attempt doesn't need to know whom it hits.
    sessionOf(game, "strike", request);
    int victim = request["object"].at("newVictimId");
    // The first friend is always protected, so that players can see this case.
    if (victim < kFirstPerson || victim == kFirstPerson + 10)
        return mapOf({{"rejectReason", "PROTECTED"}});
    return mapOf({{"miniGame", strikeOn(game, victim)}});
}

PAYING_CALL("buddyStrikeFacade.attemptBuddyStrike")
{
    Json session = sessionOf(game, "strike", request), result = Json::object();
    // Erased before anything is paid, so a repeated request is refused instead of paying twice.
    teamOf(game).erase("strike");
    std::string outcome = session.value("outcome", game.happens(0.3) ? "SHIELD" : "hit");
    if (outcome != "hit")
        result["rejectReason"] = outcome;
    // Without a prize, a hit at bet 1 pays 50,000 coins and a shield 10,000. Other reasons for a
    // rejection pay nothing.
    if (session.contains("prize"))
        result["prizedMiniGame"] = awardMiniGame(game, session["prize"]);
    else if (outcome == "hit")
        game.pay(result["winPrize"] = coinsFor(session, 25));
    else if (outcome == "SHIELD")
        game.pay(result["consolationPrize"] = coinsFor(session, 5));
    return mapOf(result);
}

// The wish "picks" contains the three prizes. They are multiplied by the coins for one energy, and by the bet.
MINI_GAME("Snag")
{
    std::vector<double> holes{0, 4, 6, 20};
    // Drops one of the four prizes and rotates the other three. Without the 0, they can become 6,
    // 20, 4, which add up to 30 bets, the maxPrize of the answer.
    holes.erase(holes.begin() + game.random(4));
    std::ranges::rotate(holes, holes.begin() + game.random(3));
    Json snag = wire("jbgc",
        {{"target", rivalOf(game, "OJiH", kFirstPerson + 40 + game.random(9))}, {"maxPrize", 30 * kCoinsForEnergy},
            {"multiplier", request.value("bet", 1)}});
    double total = 0;
    // The single prizes and their sum leave out the bet, which is applied only to the payment.
    // Picks of 4, 6 and 20 at bet 3 show 60,000 and pay 180,000.
    for (double bets : request.value("picks", holes)) {
        snag["pickPrizes"].push_back(bets * kCoinsForEnergy);
        total += bets * kCoinsForEnergy;
    }
    snag["prizeWithoutMultiplier"] = total;
    game.pay(total * double(snag["multiplier"]));
    return snag;
}

MINI_GAME("PiggyBankRaid")
{
    // Nothing is paid yet; the coins depend on the accuracy that the client sends with its claim.
    Json raid = wire("zQOA",
        {{"sessionId", openSession(game, "raid", request)}, {"target", rivalOf(game, "QMBn", kFirstPerson + 50)},
            {"friends", rivals(game, "QMBn", 10, 8)}, {"recentRaiders", rivals(game, "QMBn", 0, 2)}});
    if (playsWithBuddies(game))
        raid["pakUrl"] = "gpu/brand/mirtaz/mirtaz/piggy-bank-raid.starpak";
    return raid;
}

PAYING_CALL("miniGameFacade.claimPiggyBankRaid")
{
    Json session = sessionOf(game, "raid", request);
    teamOf(game).erase("raid");
    // The accuracy comes from the client, so it is limited to the range from 0 to 1 before it
    // determines the prize.
    double accuracy = std::clamp<double>(request["object"].at("accuracy"), 0, 1);
    // Accuracy 0 gives 5 bets, 0.5 gives 15 and 0.9 gives 23. Only a full 1 adds the bonus of 15,
    // for 40 bets.
    double coins = coinsFor(session, std::round(5 + 20 * accuracy + (accuracy == 1 ? 15 : 0)));
    // Rounds down to 2 to 10 energy; accuracy 0.5 gives 6.
    int energy = playsWithBuddies(game) ? int(2 + 8 * accuracy) : 0;
    paid(game, "", coins, energy, 0);
    return wire("42", {{"object", {{"coins", coins}, {"energy", energy}}}});
}

// ---- Scenes ----

static void spinsBring(Game& game, const Json& games) { teamOf(game)["prepared"] = games; }

// spinsBring replaces the whole list, so starting another of these scenes drops what was still
// prepared.
SCENE("mirtaz-strike", "Mirtaz: the next spin wins a strike") { spinsBring(game, Json::array({"BuddyStrike"})); }
SCENE("mirtaz-snag", "Mirtaz: the next spin wins a snag") { spinsBring(game, Json::array({"Snag"})); }
SCENE("mirtaz-raid", "Mirtaz: the next spin wins a raid") { spinsBring(game, Json::array({"PiggyBankRaid"})); }

SCENE("mirtaz-battle", "Mirtaz: the next spins bring a battle that is won, and one that is lost")
{
    spinsBring(game, {{{"kind", "BattleBonus"}, {"wins", true}}, {{"kind", "BattleBonus"}, {"wins", false}}});
}

SCENE("mirtaz-rewards", "Mirtaz: the next spins bring a royal chest, rewards, a new buddy and doubled rewards")
{
    spinsBring(game, {{{"kind", "MirtazChest"}, {"royal", true}}, "MirtazRewards", "BuddyUnlock", "LastActionAward"});
}

SCENE("piggy-bank-raid", "The login brings a raid on another player's piggy bank")
{
    greetWithMiniGame(game, "PiggyBankRaid");
}
SCENE("piggy-bank-break", "The login breaks the piggy bank")
{
    // Entered first, so that its setup is in place before the mini-game is added to the login.
    game.enterScene("piggy-bank");
    greetWithMiniGame(game, "PiggyBankBreak");
}
SCENE("sticker-packs", "The login brings sticker packs")
{
    game.enterScene("sticker-album");
    greetWithMiniGame(game, "StickerPack");
}

} // namespace sample
