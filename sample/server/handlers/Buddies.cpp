// The Mirtaz edition: the player's team of buddies, its energy, and the levels that it completes by spinning.

#include "sample/server/handlers/Buddies.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Friends.h"
#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Scheduled.h"
#include "sample/server/slots/Machine.h"

namespace sample {

// In the same order as kBuddies.
static const struct Character {
    // The chapter is the program name of the buddy that leads it. buddyOf compares both names to
    // tell leaders from companions, and kChapterNames must have an entry for each chapter.
    const char *name, *chapter;
    // The level of the challenge, counted from 0, at which the buddy joins. levelUp and the hook
    // that sets the level compare it with the level that the player reaches.
    int level;
    double power;
    const char *gift, *description;
} kCharacters[] = {
    {"Finn", "finn", 0, 100, "Quick Paws", "Always the first to strike."},
    {"Pip", "finn", 0, 80, "Bear Hug", "Softer than he hits."},
    {"Momo", "finn", 1, 120, "Coconut Toss", "Never misses twice."},
    {"Bruno", "bruno", 3, 160, "Honey Fist", "Sticky, and heavy."},
    {"Tara", "bruno", 4, 190, "Night Pounce", "Nobody hears her coming."},
    {"Luna", "luna", 6, 240, "Moon Howl", "Ghosts can't stand it."},
    {"Leo", "luna", 8, 300, "Royal Roar", "The woods hold their breath."},
};
static const std::map<std::string, const char*> kChapterNames = {
    {"finn", "Whispering Woods"}, {"bruno", "Honey Canyon"}, {"luna", "Moon Peaks"}};
constexpr const char* kLeaders[] = {"finn", "bruno", "luna"};
constexpr std::pair<const char*, const char*> kEnemies[] = {
    {"ghost", "Boo"}, {"octopus", "Inky"}, {"pumpkin", "Jack"}, {"skull", "Rattles"}};
// kMaxBets has one entry for each level and also scales the health of the enemies. The numbers in
// kCardsForLevel are totals: the second step needs 15 cards, not 15 more.
constexpr int kLevels = 9, kMaxBets[kLevels] = {1, 2, 2, 3, 3, 5, 5, 10, 10}, kCardsForLevel[] = {5, 15, 40};
constexpr int kWinsNeeded = 3, kMostShields = 3, kRefillSeconds = 300;
constexpr double kRevivePrice = 10'000;

static Json newTeam()
{
    // Holds what a reset starts afresh. Entries outside this list, such as isPlayed, lastRefill
    // and the album, survive the reset because it merges these values into the team.
    return {{"level", 0}, {"damage", 0}, {"wins", 0}, {"score", 0}, {"shields", 1}, {"capacity", 50}, {"refill", 5},
        {"unlocked", {"finn", "pip"}}, {"cards", Json::object()}, {"frozen", Json::object()}};
}

SHARE("newPlayer", "buddies")
{
    answer["buddies"] = newTeam();
    // A lastRefill of 0 marks a team that hasn't logged in yet; the login then sets its first
    // energy. If byChance is false, a spin brings prepared events only.
    answer["buddies"].update({{"isPlayed", false}, {"lastRefill", 0}, {"prepared", Json::array()}, {"byChance", true}});
}

Json& teamOf(Game& game) { return game.player["buddies"]; }
bool playsWithBuddies(Game& game) { return teamOf(game)["isPlayed"]; }
static Json& energyOf(Game& game) { return game.player["currencies"]["Energy"]; }
static void add(Json& number, double amount) { number = double(number) + amount; }
void addEnergy(Game& game, double energy) { add(energyOf(game), energy); }
void addGems(Game& game, double gems) { add(game.player["currencies"]["Gems"], gems); }

static void refill(Game& game)
{
    Json& team = teamOf(game);
    // Counts whole intervals. After 750 seconds, two are due, and the next line moves lastRefill
    // by 600 seconds, so that the remaining 150 count towards the next one.
    double due = std::floor((game.now() - double(team["lastRefill"])) / (kRefillSeconds * kSecond));
    add(team["lastRefill"], due * kRefillSeconds * kSecond);
    // Energy from rewards may exceed the capacity; it is kept and gets no refill. Below the
    // capacity, the refill stops there: 48 plus two refills of 5 gives 50. Since lastRefill has
    // moved on anyway, time spent at full energy isn't saved up.
    if (energyOf(game) < team["capacity"])
        energyOf(game) = std::min<double>(double(energyOf(game)) + due * double(team["refill"]), team["capacity"]);
}

// ---- The buddies ----

static bool isUnlocked(Game& game, const std::string& name)
{
    return std::ranges::count(teamOf(game)["unlocked"], Json(name)) > 0;
}

void unlockBuddy(Game& game, const std::string& programName)
{
    if (!isUnlocked(game, programName))
        teamOf(game)["unlocked"].push_back(programName);
}

Json rivalOf(Game& game, const char* typeId, int id)
{
    std::string name = personOf(game, id)["firstName"];
    return wire(typeId,
        {{"id", id}, {"firstName", name}, {"firstNamePossessive", name + "'s"},
            {"profileImageUrl", portraitOf(game, id)}, {"leadingBuddy", kLeaders[id % std::size(kLeaders)]}});
}

Json buddyOf(Game& game, const std::string& programName)
{
    auto found = std::ranges::find(kBuddies, programName);
    if (found == std::end(kBuddies))
        throw Refusal{"There is no such buddy."};
    auto& character = kCharacters[found - kBuddies];
    int cards = teamOf(game)["cards"].value(programName, 0);
    Json buddy = wire("fpZ9",
        {{"id", "buddy-" + programName}, {"programName", programName}, {"name", character.name},
            {"chapter", character.chapter}, {"chapterName", kChapterNames.at(character.chapter)},
            {"unlockOrDiscoverLevel", character.level},
            {"buddyType", programName == character.chapter ? "Leader" : "Companion"},
            {"unlocked", isUnlocked(game, programName)}, {"attackPower", character.power}, {"attackCards", cards},
            {"animationPakUrl", "gpu/brand/mirtaz/buddies/" + programName + ".starpak"},
            {"power", wire("xYK7", {{"name", character.gift}, {"description", character.description}})}});
    // Each step adds a quarter of the base power. For Momo, with 120, the steps are 150, 180 and
    // 210. With 15 cards, the first two are reached, and the last assignment leaves 180 as
    // attackPower.
    for (double power = character.power; int required : kCardsForLevel) {
        power += character.power / 4;
        buddy["attackCardsLevels"].push_back(wire("9krD", {{"cardsRequired", required}, {"attackPower", power}}));
        if (cards >= required)
            buddy["attackPower"] = power;
    }
    // The entry "frozen" maps the name of a buddy to the id of the attacker. Here, 0 stands for a
    // buddy that isn't frozen, so it can't be used as an id.
    if (int attacker = teamOf(game)["frozen"].value(programName, 0))
        buddy["freezeData"] =
            wire("59PH", {{"revivePrice", kRevivePrice}, {"attacker", rivalOf(game, "QeaQ", attacker)}});
    return buddy;
}

// Levels 0 to 2 belong to finn, 3 to 5 to bruno and 6 to 8 to luna. A level of 9 would read past
// the array.
static std::string leaderOf(int level) { return kLeaders[level / 3]; }

// Returns the buddy that fights: the leader of the level or, if the leader is frozen, another one that isn't.
static std::string fighterOf(Game& game)
{
    Json& team = teamOf(game);
    // The first buddy in the order of unlocking that isn't frozen steps in. If all are frozen, the
    // loop finds none and the frozen leader fights after all.
    if (team["frozen"].contains(leaderOf(team["level"])))
        for (std::string name : team["unlocked"])
            if (!team["frozen"].contains(name))
                return name;
    return leaderOf(team["level"]);
}

// ---- The levels ----

static double enemyHealth(int level, int wave) { return (30 + 20 * wave) * kMaxBets[level] * (1 + level / 3); }
// Adds up both waves. At level 4, they have 30 * 3 * 2 = 180 and 50 * 3 * 2 = 300, so the level
// needs 480 damage.
static double levelHealth(int level) { return enemyHealth(level, 0) + enemyHealth(level, 1); }

static Json challengeOf(int level, double damage = 0, int wins = 0)
{
    Json enemies = wire("pWrM", {{"progress", damage}, {"target", levelHealth(level)}});
    for (int wave = 0; wave < 2; ++wave) {
        // Level 0 has the enemies 0 and 1, level 1 has 2 and 3. From level 2 on, level / 2 shifts
        // the choice, so level 2 has 1 and 2 instead of repeating level 0.
        auto [id, name] = kEnemies[size_t(2 * level + wave + level / 2) % std::size(kEnemies)];
        enemies["waves"].push_back(
            wire("65m2", {{"enemyId", id}, {"name", name}, {"health", enemyHealth(level, wave)}}));
    }
    return wire("yOUm",
        {{"levelNumber", level}, {"leader", leaderOf(level)}, {"maxBet", kMaxBets[level]},
            {"coinsFactor", coinsFactorOfChapter(level)},
            {"goals", {enemies, wire("QnE5", {{"progress", wins}, {"target", kWinsNeeded}})}}});
}

// Each of the first levels unlocks a page of the album. Adds this page to the challenge if the player has an album.
static Json withPages(Game& game, Json challenge)
{
    Json pages = teamOf(game).value("pages", Json::array());
    if (size_t level = challenge["levelNumber"]; level < pages.size())
        challenge["levelUpUnlockedCardsPages"].push_back(pages[level]);
    return challenge;
}

static Json currentChallenge(Game& game)
{
    Json& team = teamOf(game);
    Json challenge = withPages(game, challengeOf(team["level"], team["damage"], team["wins"]));
    challenge["fighter"] = wire("HaaZ", {{"programName", fighterOf(game)}});
    return challenge;
}

// Pays the reward of a completed level and begins the next one. The last level is repeated.
static Json levelUp(Game& game)
{
    Json& team = teamOf(game);
    int done = team["level"], next = std::min(done + 1, kLevels - 1);
    // Must precede currentChallenge, which reads the team: nextChallenge then shows the new level
    // without progress. The coins still depend on the completed level, for example 25000 for level
    // 0.
    team.update({{"level", next}, {"damage", 0}, {"wins", 0}});
    Json reward =
        wire("Hu08", {{"coins", 25'000 * (done + 1)}, {"energy", 20}, {"nextChallenge", currentChallenge(game)}});
    game.pay(reward["coins"]);
    addEnergy(game, reward["energy"]);
    // Looks at all levels up to the next one, so a buddy that was missed earlier joins too. Going
    // from level 2 to 3 brings Bruno.
    for (size_t i = 0; i < std::size(kBuddies); ++i)
        if (kCharacters[i].level <= next && !isUnlocked(game, kBuddies[i]))
            reward["miniGames"].push_back(awardMiniGame(game, "BuddyUnlock", {{"buddy", kBuddies[i]}}));
    // A chest stands in when no buddy joins, so each completed level brings at least one mini
    // game.
    if (!reward.contains("miniGames"))
        reward["miniGames"].push_back(awardMiniGame(game, "MirtazChest"));
    return reward;
}

// ---- The login ----

// Returns what happened while the player was away, which a scene determines. Each event is only returned once.
static Json takeNews(Game& game)
{
    Json& team = teamOf(game);
    Json news = wire("3obi");
    // This entry is the sign that there is news. Frozen buddies alone, for example after a strike
    // during a spin, aren't reported.
    if (!team.contains("dugUpWhileAway"))
        return news;
    auto tell = [&](const char* typeId, int attacker, Json entry) {
        Json rival = rivalOf(game, "QeaQ", attacker);
        entry.update({{"attackerName", rival["firstName"]}, {"attackerImageUrl", rival["profileImageUrl"]}});
        news["entries"].push_back(wire(typeId, entry));
    };
    for (auto [name, attacker] : team["frozen"].items())
        tell("6ZEI", attacker, {{"buddy", name}});
    tell("m0pm", kFirstPerson + 2, {{"coins", team["dugUpWhileAway"]}});
    team.erase("dugUpWhileAway");
    return news;
}

static Json wholeTeam(Game& game)
{
    Json& team = teamOf(game);
    // Building this answer uses up the news, since takeNews removes the entry that announces it. A
    // second call would return empty news.
    Json answer = wire("Nn9d",
        {{"id", "team-1"}, {"name", "Forest Friends"}, {"energy", energyOf(game)},
            {"gems", game.player["currencies"]["Gems"]}, {"xpScore", team["score"]},
            {"slotRoomId", game.machine("BuddyBase").roomId}, {"challengeLevel", team["level"]},
            {"energyRefillInterval", kRefillSeconds}, {"energyRefillAmount", team["refill"]},
            {"lastEnergyRefillTime", team["lastRefill"]}, {"energyMaxCapacity", team["capacity"]},
            {"energyForDollar", 50}, {"coinsFactor", kCoinsForEnergy}, {"gemsForDollar", 40},
            {"shieldCount", team["shields"]}, {"cardsStickerAlbumId", team.value("album", 0)},
            {"news", takeNews(game)}});
    for (auto* name : kBuddies)
        answer["mirtaz"].push_back(buddyOf(game, name));
    for (int level = 0; level < kLevels; ++level)
        answer["challenges"].push_back(withPages(game, challengeOf(level)));
    if (team.contains("offersEnd")) {
        answer["attackCardsDailySale"] = wire("bDjX", {{"endTime", team["offersEnd"]}});
        answer["attackCardsDailySale"]["buddies"].push_back(wire("r8f2", {{"programName", "pip"}, {"cards", 10}}));
        answer["betBlast"] = wire("0lnZ",
            {{"endTime", team["offersEnd"]}, {"definition", wire("QIY2", {{"bets", {20, 50}}, {"minimumSpins", 2}})}});
    }
    return answer;
}

// Turns an album in the login's answer into the album of the team.
static void takeAlbum(Game& game, Json& album)
{
    Json& team = teamOf(game);
    album["programName"] = "lucky_mirtaz_cards";
    team.update({{"album", album["id"]}, {"pages", Json::array()}});
    for (Json& page : album["pages"]) {
        // At this point, the size of the list is the index of the page. At level 4, pages 0 to 3
        // are open, and page 4 is open at the first login after that level is completed.
        page["locked"] = team["pages"].size() >= team["level"];
        team["pages"].push_back(page["programName"]);
    }
}

SHARE("login", "~buddies")
{
    Json& team = teamOf(game);
    // Linking an account is a login, too, but such a request doesn't name the edition.
    if (request.is_object() && request.contains("brandName"))
        team["isPlayed"] = request["brandName"] == "mirtaz";
    if (!playsWithBuddies(game))
        return;
    // This hint announces the next machine in the lobby, but the machine of this edition isn't in the lobby.
    answer.erase("unlockRoomHint");
    // The machine of this edition is played with energy. A list of bets in coins would replace the player's bet.
    answer.erase("defaultTotalBetList");
    answer["economy"]["firstLoginTotalBet"] = 1;
    // On the first login, the clock must start before refill runs; counted from 0, a huge number
    // of intervals would be due. A scene can set firstEnergy to begin with less than the capacity.
    if (team["lastRefill"] == 0) {
        team["lastRefill"] = game.now();
        energyOf(game) = team.value("firstEnergy", team["capacity"]);
    }
    refill(game);
    // Must come before wholeTeam, which reads the id and the pages of the album from the team.
    if (answer.contains("stickerAlbums"))
        takeAlbum(game, answer["stickerAlbums"][0]);

    answer["buddyTeams"].push_back(wholeTeam(game));
    answer["slotRoomLoginResponse"] =
        game.call("roomFacade.loginToRoom", {{"roomId", game.machine("BuddyBase").roomId}});
    answer["scriptPaks"].push_back(wire("L4D5",
        {{"id", 4200}, {"name", "mirtaz-labels"}, {"level", "Application"},
            {"pakUrl", game.addressOf("modules/mirtaz-labels.starpak")}}));
    answer["inviteFriend"] = wire("3LSY", {{"energy", 25}, {"message", "Join my team in Lucky Mirtaz! {inviteUrl}"}});
    answer["dynamicAssets"].push_back(scheduled("62zt", 4201, "InsufficientFundsPopup", "out-of-energy",
        {{"url", "gpu/brand/mirtaz/shop/out-of-energy.starpak"}, {"currencyProgramName", "Energy"}}));
    answer["dynamicAssets"].push_back(
        scheduled("406", 4202, "GenericPopup", "Loot_Box_Main", {{"url", miniGamePackage("MirtazChest")}}));
}

static Json balances(Game& game)
{
    return wire("22qG",
        {{"energy", energyOf(game)}, {"gems", game.player["currencies"]["Gems"]},
            {"lastEnergyRefillTime", teamOf(game)["lastRefill"]}});
}

SHARE("roomLogin", "buddies")
{
    if (!playsWithBuddies(game))
        return;
    refill(game);
    answer["buddyGameData"] = balances(game);
    answer["buddyGameData"]["challenge"] = currentChallenge(game);
    // Bets are made with energy, but wins are coins.
    for (auto [key, value] : answer["winScales"].items())
        if (value.is_number())
            value = double(value) * kCoinsForEnergy;
    for (Json& symbol : answer["payTables"][0]["symbols"])
        for (auto [key, value] : symbol.items())
            if (value.is_number())
                value = double(value) * kCoinsForEnergy;
}

// ---- A spin ----

SHARE("stake", "buddies")
{
    if (!playsWithBuddies(game))
        return;
    answer.update({{"isInCoins", false}, {"coins", double(answer["bet"]) * kCoinsForEnergy}});
    refill(game);
    if (!answer["isDue"])
        return;
    // Checked after the refill, so that energy gained since the last request counts. The refusal
    // comes before the deduction, which keeps a bet from taking more energy than there is.
    if (energyOf(game) < answer["bet"])
        throw Refusal{"There isn't enough energy for this bet."};
    addEnergy(game, -double(answer["bet"]));
}

// Returns what a spin brings in addition to its coins. Some symbols always bring something when they pay. Other spins
// have a small chance of an attack by another player, a battle or a reward.
static Json eventOf(Game& game, const Json& result)
{
    static const std::map<std::string, const char*> kByPayingSymbol = {{"H1", "MirtazChest"}, {"H2", "shield"},
        {"H3", "PiggyBankRaid"}, {"M1", "BuddyStrike"}, {"M2", "Snag"}, {"M3", "energy"}};
    // Prepared events form a queue that goes before chance and is used even when byChance is
    // false. A plain string is short for an object with this kind; an object can carry more
    // entries.
    Json& prepared = teamOf(game)["prepared"];
    if (!prepared.empty()) {
        Json next = prepared[0];
        prepared.erase(0);
        return next.is_string() ? Json{{"kind", next}} : next;
    }
    if (!teamOf(game)["byChance"])
        return {{"kind", ""}};
    for (auto& feature : result["spinResultFeatures"])
        if (auto found = kByPayingSymbol.find(feature.value("payingSymbol", "")); found != kByPayingSymbol.end())
            return {{"kind", found->second}};
    constexpr const char* kRare[] = {"struck", "snagged", "BattleBonus", "MirtazRewards"};
    // The chance of 0.08 covers all four kinds together. An empty kind means that nothing happens.
    return {{"kind", game.happens(0.08) ? kRare[game.random(std::size(kRare))] : ""}};
}

static Json beStruck(Game& game)
{
    Json& team = teamOf(game);
    int attacker = kFirstPerson + game.random(5);
    Json strike = wire("v9GI", {{"attacker", rivalOf(game, "QeaQ", attacker)}});
    if (team["shields"] > 0) {
        add(team["shields"], -1);
        return strike;
    }
    // The name must be taken before the buddy is frozen, because fighterOf gives the replacement
    // afterwards. If bruno is struck at level 4 and finn isn't frozen, finn takes over as the
    // first in the list.
    std::string struck = fighterOf(game);
    team["frozen"][struck] = attacker;
    strike.update({{"buddy", struck}, {"revivePrice", kRevivePrice}, {"replacingBuddy", fighterOf(game)}});
    return strike;
}

static Json beSnagged(Game& game)
{
    Json thief = rivalOf(game, "OJiH", kFirstPerson + game.random(5));
    // Takes a twentieth of the balance, rounded down, but at most what ten units of energy are
    // worth. From fewer than 20 coins, nothing is taken.
    double coins = std::floor(std::min(game.balance() / 20, 10 * kCoinsForEnergy));
    game.pay(-coins);
    return wire("B9y6",
        {{"attackerName", thief["firstName"]}, {"attackerImageUrl", thief["profileImageUrl"]}, {"coins", coins}});
}

static void attack(Game& game, double bet, double win)
{
    Json& team = teamOf(game);
    if (win <= 0)
        return;
    double power = buddyOf(game, fighterOf(game))["attackPower"];
    // The win counts in multiples of the bet, up to 4, so it raises the base damage to five times
    // at most. With bet 2, power 100 and a win worth the bet, this is 2 * 100 / 20 * 2 = 20.
    double damage = std::ceil(bet * power / 20 * (1 + std::min(win / (bet * kCoinsForEnergy), 4.)));
    // The damage stops at the health of the level, so progress can't exceed its target. The score
    // gets the full damage.
    team["damage"] = std::min(double(team["damage"]) + damage, levelHealth(team["level"]));
    add(team["score"], damage);
    add(team["wins"], 1);
}

SHARE("spin", "buddies")
{
    if (!playsWithBuddies(game))
        return;
    Json &team = teamOf(game), &state = answer["roomState"];
    // During free spins, the data of the spin is deeper in the state. The pointer gives null if
    // that path doesn't exist, and the regular data is used.
    Json free = state.value("/freeSpinsData/spinData"_json_pointer, Json());
    const Json& spin = free.is_null() ? state["spinData"] : free;
    double bet = spin["totalBet"];
    // Taken before the event, so this energy doesn't include what the event brings; that is
    // reported as energyWon.
    Json data = balances(game);
    attack(game, bet, spin["spinResult"]["winAmount"]);

    Json event = eventOf(game, spin["spinResult"]), miniGame;
    std::string kind = event["kind"];
    // Unlike an assignment, emplace keeps a bet that a prepared event already has.
    event.emplace("bet", bet);
    if (kind == "energy") {
        addEnergy(game, data["energyWon"] = 5 * bet);
    } else if (kind == "shield") {
        if (bool isWon = data["shieldWon"] = team["shields"] < kMostShields)
            add(team["shields"], isWon);
    } else if (kind == "struck") {
        data["strikeIncidents"].push_back(beStruck(game));
    } else if (kind == "snagged") {
        Json snag = beSnagged(game);
        // The state in the answer holds the balance from before the snag, so it has to be lowered
        // by the same amount that the player lost.
        add(state["user"]["balance"], -double(snag["coins"]));
        data["snagData"] = wire("VRVn", {{"incidents", Json::array({snag})}});
    } else if (kind == "levelUp") {
        // Fulfils both goals, so that the check at the end completes the level in this same spin.
        team.update({{"damage", levelHealth(team["level"])}, {"wins", kWinsNeeded}});
    } else if (!kind.empty()) {
        miniGame = awardMiniGame(game, kind, event);
    }

    data["xpScore"] = team["score"];
    data["challenge"] = currentChallenge(game);
    data["challenge"]["miniGame"] = miniGame;
    // The challenge above must be built first: it shows the completed goals, while levelUp resets
    // the team and puts the next level into levelUpData.
    if (team["damage"] >= levelHealth(team["level"]) && team["wins"] >= kWinsNeeded)
        data["challenge"]["levelUpData"] = levelUp(game);
    answer["buddyGameData"] = data;
}

PAYING_CALL("buddyStrikeFacade.reviveAllMirtaz")
{
    // Two frozen buddies cost 20000 coins; with none, the price is 0.
    double price = kRevivePrice * double(teamOf(game)["frozen"].size());
    game.charge(price);
    teamOf(game)["frozen"] = Json::object();
    return wire("arvp", {{"value", price}});
}

CALL("buddyFacade.claimBragPrize")
{
    std::string event = request.at("object").at("bragEvent");
    return wire("42", {{"object", {{"url", "https://example.com/brag/" + event}}}});
}

// ---- For test players ----

static Json setEnergy(Game& game, int energy)
{
    game.mustBeTester();
    return wire("ZCYG", {{"value", energyOf(game) = std::max(energy, 0)}});
}

CALL("buddyFacade._devHook_setEnergy") { return setEnergy(game, request.at("object").at("amount")); }

CALL("buddyFacade._devHook_refillEnergy")
{
    teamOf(game)["lastRefill"] = game.now();
    return setEnergy(game, teamOf(game)["capacity"]);
}

CALL("buddyFacade._devHook_resetBuddyTeam")
{
    // A developer's client makes this call for each new player.
    if (game.player["user"]["lifetimeSpins"] > 0)
        game.mustBeTester();
    teamOf(game).update(newTeam());
    energyOf(game) = teamOf(game)["capacity"];
    return wholeTeam(game);
}

// All buddies that join on the way to this level are unlocked. A lower level doesn't remove any.
CALL("buddyFacade._devHook_setChallengeLevel")
{
    game.mustBeTester();
    int level = request.at("object").at("level");
    // The level is an index into kMaxBets and, divided by 3, into kLeaders, so a value outside the
    // range must not be stored.
    if (level < 0 || level >= kLevels)
        throw Refusal{"There is no such level."};
    teamOf(game).update({{"level", level}, {"damage", 0}, {"wins", 0}});
    for (size_t i = 0; i < std::size(kBuddies); ++i)
        if (kCharacters[i].level <= level)
            unlockBuddy(game, kBuddies[i]);
    return nullptr;
}

CALL("buddyFacade._devHook_createSnagIncident")
{
    game.mustBeTester();
    // eventOf takes events from the front of this queue, so the snag happens in the next spin if
    // nothing else is waiting.
    teamOf(game)["prepared"].push_back("snagged");
    return nullptr;
}

// The daily bonus of the team is the hourly gift.
CALL("buddyFacade._devHook_resetTeamDailyBonus")
{
    game.call("scheduledBonusFacade._devHook_resetClaimTime", Json::object());
    return nullptr;
}

// ---- Scenes, all for the edition Mirtaz ----

SCENE("mirtaz-first-visit", "Mirtaz: a player who has never spun")
{
    becomeBeginner(game);
    game.player["prepared"] = Json::array({"Medium"});
}

SCENE("mirtaz-level-up", "Mirtaz: the next spin completes the level, and a buddy joins")
{
    // Replaces the list, so no earlier event can come first. From level 0, Momo joins at level 1.
    teamOf(game)["prepared"] = Json::array({"levelUp"});
}

SCENE("mirtaz-frozen", "Mirtaz: while the player was away, two buddies were frozen and coins dug up")
{
    Json& team = teamOf(game);
    team.update({{"level", 4}, {"shields", 0}, {"unlocked", {"finn", "pip", "momo", "bruno", "tara"}},
        {"frozen", {{"bruno", kFirstPerson}, {"pip", kFirstPerson + 1}}}, {"offersEnd", game.now() + 5 * kHour}});
    // Stores the amount for takeNews and takes it from the balance in one step, so that the news
    // and the balance agree.
    game.pay(-double(team["dugUpWhileAway"] = 12'500));
}

// Works for a team whose lastRefill is still 0, since the login reads firstEnergy just then.
SCENE("mirtaz-tired", "Mirtaz: the energy is enough for one spin") { teamOf(game)["firstEnergy"] = 1; }

} // namespace sample
