// Mini-games whose prize depends on how well the player plays: the quiz, the flying prizes and the clicker. The server
// pays what the client reports, if that is possible in the game. Their wishes are "bet", "seconds" and, if another
// mini-game can be won, its kind as "prize".

#include "sample/server/handlers/MiniGames.h"

namespace sample {

// Every running game is one entry of "open", under its number as text, and holds the wishes it was
// started with. begin() adds the entry, running() finds it for calls during the game, and end()
// takes it out for the final report. Progress such as the quiz level or the prizes caught so far
// is written into the same entry.
SHARE("newPlayer", "skillGames") { answer["skillGames"] = {{"count", 0}, {"open", Json::object()}}; }

// Starts a game with these wishes, and returns its number.
static int begin(Game& game, Json wishes)
{
    Json& games = game.player["skillGames"];
    // The first game gets the number 1. The count only grows, so a late report for an ended game
    // can't hit a newer one.
    int number = games["count"] = int(games["count"]) + 1;
    // The default is stored too, because the paying calls read state["bet"] without a fallback.
    wishes["bet"] = wishes.value("bet", 1000.);
    games["open"][std::to_string(number)] = wishes;
    return number;
}

// The result refers to the entry in game.player, so changes to it are kept. It must not be used
// after end() has erased that entry.
static Json& running(Game& game, const std::string& number)
{
    Json& open = game.player["skillGames"]["open"];
    if (!open.contains(number))
        throw Refusal{"This game is over."};
    return open[number];
}

// Returns a copy, because the entry is gone afterwards. A second final report for the same game is
// then refused by running().
static Json end(Game& game, const std::string& number)
{
    Json state = running(game, number);
    game.player["skillGames"]["open"].erase(number);
    return state;
}

// Gives null if the game was started without a "prize". "prizeWishes" are the wishes for that
// other mini-game.
static Json furtherGame(Game& game, const Json& state)
{
    return state.contains("prize") ? awardMiniGame(game, state["prize"], state.value("prizeWishes", Json::object()))
                                   : Json();
}

// ---- The quiz ----

static const struct {
    // The order matters: each run of kQuestionsOfLevel entries belongs to one level, so the first
    // three are for level 0 and the last three for level 3.
    const char* category;
    const char* question;
    // The first answer is the correct one.
    std::array<const char*, 4> answers;
} kQuestions[] = {
    {"Nature", "How many arms does an octopus have?", {"Eight", "Six", "Ten", "Twelve"}},
    {"Space", "Which planet is known as the Red Planet?", {"Mars", "Venus", "Saturn", "Mercury"}},
    {"Games", "How many cards are in a deck?", {"52", "48", "54", "60"}},
    {"History", "Which country is home to the pyramids of Giza?", {"Egypt", "Peru", "Greece", "India"}},
    {"Food", "What are raisins made of?", {"Grapes", "Plums", "Cherries", "Dates"}},
    {"Music", "How many strings does a violin have?", {"Four", "Three", "Five", "Six"}},
    {"Games", "What do the opposite sides of a die add up to?", {"Seven", "Six", "Eight", "Nine"}},
    {"Space", "What is the largest planet in our solar system?", {"Jupiter", "Saturn", "Neptune", "Uranus"}},
    {"Nature", "Which bird can fly backward?", {"Hummingbird", "Swallow", "Owl", "Kingfisher"}},
    {"Food", "Which spice comes from the crocus flower?", {"Saffron", "Vanilla", "Clove", "Nutmeg"}},
    {"Music", "How many keys does a grand piano have?", {"88", "76", "64", "96"}},
    {"History", "Who built the mountain city of Machu Picchu?", {"The Incas", "The Aztecs", "The Maya", "The Olmecs"}},
};
// The prize of each level as a multiple of the bet. With a bet of 1000, the levels pay 5000,
// 10000, 25000 and 60000.
constexpr double kLevelBets[] = {5, 10, 25, 60};
// 12 questions for 4 levels make 3 per level. The division rounds down, so with 14 questions the
// last two would not be asked.
constexpr size_t kQuestionsOfLevel = std::size(kQuestions) / std::size(kLevelBets);
// A correct answer at this level also wins the other mini-game, if there is one.
constexpr size_t kPrizedLevel = 1;

// The answers go out in the order of the table, with the correct one first.
static Json question(size_t index)
{
    auto& asked = kQuestions[index];
    return wire("rHHe", {{"question", asked.question}, {"answers", asked.answers}, {"category", asked.category}});
}

MINI_GAME("Trivia")
{
    Json levels = Json::array(), tiers = Json::array();
    // One random start serves all levels. If it is 2, level 1 gets the questions 5, 3 and 4: each
    // level keeps its own three, in a rotated order.
    size_t first = size_t(game.random(kQuestionsOfLevel));
    for (size_t level = 0; level < std::size(kLevelBets); ++level) {
        Json questions = Json::array(), further;
        for (size_t i = 0; i < kQuestionsOfLevel; ++i)
            questions.push_back(question(level * kQuestionsOfLevel + (first + i) % kQuestionsOfLevel));
        // This only tells the client which package to load. The other mini-game itself is awarded
        // when the question is answered.
        if (level == kPrizedLevel && request.contains("prize"))
            further = wire("pHfy", {{"pakUrl", miniGamePackage(request["prize"])}});
        levels.push_back(wire("bUJ9",
            {{"triviaQuestions", questions}, {"prize", kLevelBets[level] * request.value("bet", 1000.)},
                {"miniGame", further}}));
    }
    for (auto [powerUp, points] : {std::pair{"replace", 10}, {"discard", 20}, {"discard", 40}})
        tiers.push_back(wire("nkLF", {{"powerUp", powerUp}, {"points", points}}));
    return wire("3dCc",
        {{"triviaQuestionLevels", levels}, {"triviaPowerUpTiers", tiers},
            {"timePerQuestion", request.value("seconds", 15)}, {"lifeCount", 3}, {"miniGameId", begin(game, request)},
            {"categories", {"Nature", "Space", "Games", "History", "Food", "Music"}}});
}

// Checks one answer, pays for it if it is correct and moves the game to the next level. A wrong
// answer pays nothing and leaves the level as it is.
PAYING_CALL("triviaFacade.processQuestionAnswered")
{
    std::string number = std::to_string(int(request.at("miniGameId")));
    Json& state = running(game, number);
    // A new game has no "level" yet, which counts as level 0.
    size_t level = state.value("level", 0);
    // After a correct answer the stored level has moved on, so repeating the same report is
    // refused. The second condition keeps kLevelBets[level] within the array once all four levels
    // are done.
    if (request.at("levelIndex") != level || level >= std::size(kLevelBets))
        throw Refusal{"This game is at another level."};
    bool isCorrect = std::ranges::any_of(kQuestions, [&](auto& asked) {
        return request.at("question") == asked.question && request.at("answer") == asked.answers[0];
    });
    // Adds 1 for a correct answer and 0 for a wrong one. The local `level` stays at the answered
    // level, which the payment below needs.
    state["level"] = level + isCorrect;
    // `wishes` has to be a copy: end() erases the entry that `state` refers to, so `state` is not
    // used from here on.
    Json wishes = request.at("gameFinished") ? end(game, number) : state;
    if (isCorrect)
        game.pay(kLevelBets[level] * double(wishes["bet"]));
    return wire("LejT", {{"miniGameData", isCorrect && level == kPrizedLevel ? furtherGame(game, wishes) : Json()}});
}

// Lists the questions of all levels in the order of the table.
CALL("triviaFacade._devHook_getAllQuestions")
{
    game.mustBeTester();
    Json questions = Json::array();
    for (size_t i = 0; i < std::size(kQuestions); ++i)
        questions.push_back(question(i));
    return wire("yeHx", {{"value", questions}});
}

// ---- Flying prizes. The wish "mode" can be "WhackARat" or "FlyingHiddenObjects" ----

static const struct {
    // `bets` is the value of one prize in bets, and `count` is how many of that kind can be caught
    // in a game. Catching everything gives 14 + 24 + 20 + 30 = 88 bets.
    const char* name;
    double bets;
    int count;
} kFlyers[] = {{"coin", 1, 14}, {"moneybag", 3, 8}, {"gem", 5, 4}, {"crown", 15, 2}};

MINI_GAME("FlyingPrizes")
{
    Json prizes = Json::array(), names = Json::array();
    for (auto& flyer : kFlyers) {
        names.push_back(flyer.name);
        prizes.push_back(wire("aGcs",
            {{"programName", flyer.name}, {"prizeType", "Multiplier"}, {"prizeValue", flyer.bets},
                {"count", flyer.count}}));
    }
    // The game begins before the answer is built, because its number appears there twice: as a
    // number and, for the claims, as text.
    int number = begin(game, request);
    return wire("KhD0",
        {{"prizes", prizes}, {"allProgramNames", names}, {"miniGameId", number}, {"sessionId", std::to_string(number)},
            {"gameDuration", request.value("seconds", 18)}, {"gameBet", request.value("bet", 1000.)},
            {"pakUrl", miniGamePackage(request.value("mode", "FlyingPrizes"))}});
}

// Counts one more catch in `state` and returns its worth, without paying it. With a bet of 1000,
// each of the four gems is worth 5000, and a fifth is refused.
static double coinsOfCatch(Json& state, const std::string& name)
{
    auto flyer = std::ranges::find_if(kFlyers, [&](auto& each) { return name == each.name; });
    int caught = state.value("caught " + name, 0) + 1;
    // The check for an unknown name must come first, since `flyer` can't be dereferenced at the
    // end of the array.
    if (flyer == std::end(kFlyers) || caught > flyer->count)
        throw Refusal{"There was no such prize in this game."};
    state["caught " + name] = caught;
    return flyer->bets * double(state["bet"]);
}

PAYING_CALL("flyingPrizesFacade.claimSinglePrize")
{
    const Json& claim = request.at("object");
    // The catch is counted in the stored game, so the limit also holds across several claims.
    game.pay(coinsOfCatch(running(game, claim.at("sessionId")), claim.at("winningPrizeProgramName")));
    return Json();
}

PAYING_CALL("flyingPrizesFacade.claimPrizesMessage")
{
    // The copy still contains the catches that were claimed singly, so they count towards the
    // limits here as well.
    Json state = end(game, request.at("sessionId")), sessions = Json::array();
    double coins = 0;
    for (auto& name : request.at("prizeProgramNames"))
        coins += coinsOfCatch(state, name);
    // Paid in one sum after the loop, so that an impossible name in the list stops the call before
    // any coins are paid.
    game.pay(coins);
    if (state.contains("prize"))
        sessions.push_back(prizedSession(game, state["prize"], state.value("prizeWishes", Json::object())));
    return wire("PzNE", {{"prizedMiniGameSessionDatas", sessions}});
}

// ---- The clicker ----

constexpr double kStrongestTap = 5, kCoinsFactor = 0.25, kCoinsFactorLastClick = 2;

// The strongest tap in "playerPointsPerClick" is kStrongestTap, which also limits the winnings in
// the final report. A stronger tap in this list needs a higher constant, or honest results may be
// refused.
MINI_GAME("Clicker")
{
    double bet = request.value("bet", 1000.);
    return wire("lBxk",
        {{"sessionId", std::to_string(begin(game, request))}, {"gameBet", bet}, {"targetScore", int(30 * bet)},
            {"enemyBeatCountTarget", request.value("enemies", 4)}, {"duration", request.value("seconds", 20)},
            {"playerPointsPerClick", {1, 5, 2, 4, int(kStrongestTap), 1}}, {"timedHitPointsPerHit", {3, 1, 4, 1}},
            {"hitIntervalInMs", 1500}, {"coinsFactor", kCoinsFactor}, {"coinsFactorLastClick", kCoinsFactorLastClick}});
}

PAYING_CALL("miniGameFacade.completeClickerMiniGame")
{
    const Json& report = request.at("object");
    Json state = end(game, report.at("sessionId"));
    double coins = report.at("totalWinningCoins");
    // The most that one tap can bring, with 100 coins to spare. A bet of 1000 gives 5 * 1000 * 2 +
    // 100 = 10100, so 20 taps allow up to 202000 coins.
    double mostOfTap = kStrongestTap * double(state["bet"]) * kCoinsFactorLastClick + 100;
    // Without any taps, only a report of zero coins passes.
    if (coins < 0 || coins > double(report.at("clickCount")) * mostOfTap)
        throw Refusal{"So many coins can't be won with so few taps."};
    game.pay(coins);
    return wire("4pVn", {{"miniGameData", furtherGame(game, state)}});
}

SCENE("trivia", "A quiz with four levels. The second one also wins a bonus game")
{
    greetWithMiniGame(game, "Trivia", {{"prize", "InstantPayout"}});
}
SCENE("flying-prizes", "Balloons carry prizes away") { greetWithMiniGame(game, "FlyingPrizes"); }
// The mode only selects the client's package. Prizes, limits and claims are those of the flying
// prizes.
SCENE("whack-a-rat", "Ghosts with prizes look out of their pots")
{
    greetWithMiniGame(game, "FlyingPrizes", {{"mode", "WhackARat"}});
}
SCENE("flying-hidden-objects", "Prizes float through the lobby")
{
    greetWithMiniGame(game, "FlyingPrizes", {{"mode", "FlyingHiddenObjects"}});
}
SCENE("clicker", "The player defeats four monsters by tapping, with the help of an owl")
{
    greetWithMiniGame(game, "Clicker");
}

} // namespace sample
