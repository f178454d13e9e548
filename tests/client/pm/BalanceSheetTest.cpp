#include "tests/Test.h"

#include "pm/BalanceSheet.h"

namespace {

// Something that changes the balance. It happens in several steps, and the steps of other events can come between them.
struct BalanceEvent {
    const char* name;
    // What the player bets before the call. What the call pays before the server reports the new balance, and what it
    // pays after that.
    double stake = 0, pays = 0, paysBeside = 0;
    // How often the player makes this bet before the call, and how much of it the server refuses.
    int chips = 1;
    double refused = 0;
    bool reports = false;
    // The client adds the payment to the balance when it sends the call, before the answer arrives.
    bool isAddedAhead = false;
    // The answer also contains a second result, with a further win and another balance. The client shows it later.
    double laterResult = 0;
    // The server pays without having been asked, and the client learns of it later.
    bool hasNoCall = false;
    // The player signs in again, and the answer contains the balance.
    bool isLogin = false;
};

const BalanceEvent kEvents[] = {
    {.name = "spin", .stake = 1, .pays = 20, .reports = true},
    {.name = "spin with a jackpot", .stake = 1, .pays = 20, .paysBeside = 300, .reports = true},
    {.name = "spin with a respin", .stake = 1, .paysBeside = 300, .reports = true, .laterResult = 4000},
    {.name = "claim", .paysBeside = 50'000},
    {.name = "claim that is shown at once", .pays = 600'000, .isAddedAhead = true},
    {.name = "entry to a tournament", .pays = -7, .reports = true},
    {.name = "payment without a call", .pays = 8'000'000, .hasNoCall = true},
    // The client only uses the balance in the answer when it shows the second result.
    {.name = "game at a table", .stake = 1, .laterResult = 60},
    {.name = "game with two chips", .stake = 1, .chips = 2, .laterResult = 60},
    {.name = "game with a refused chip", .stake = 1, .chips = 2, .refused = 1, .laterResult = 60},
    {.name = "game whose bet is cleared too late", .stake = -1, .refused = -1, .laterResult = 60},
    {.name = "login", .isLogin = true},
};

struct Running {
    const BalanceEvent* event;
    enum { Waiting, Staked, Sent, Processed, Answered, Credited, Over } step = Waiting;
    CallTimes call{};
    double reported = 0;
    int chips = 0;

    std::string endpoint() const { return event->name; }
};

// The client, the server, and the events that are in progress.
struct Game {
    double server = 10'000'000, client = server;
    BalanceSheet sheet;
    std::vector<Running> running;

    enum { NotAsked, Asked, Looked } question = NotAsked;
    CallTimes questionCall{};
    double questionAnswer = 0;
    int questions = 0, losses = 0;
    std::string story;

    void take(std::optional<double> balance) { client = balance.value_or(client); }
    void credit(double coins, CallTimes call)
    {
        if (coins != 0 && sheet.pay(coins, call))
            client += coins;
    }
    void end(Running& one, bool isAnswered)
    {
        one.call.ended = CallTimes::next();
        if (!isAnswered)
            sheet.onEnded(one.call, false);
    }
    void askIfNeeded()
    {
        if (question != NotAsked || !sheet.mustAsk())
            return;
        question = Asked;
        questionCall = {CallTimes::next()};
        ++questions;
    }
};

class Explorer {
public:
    int endings = 0, mostQuestions = 0;

    void explore(const Game& game)
    {
        if (testing::Test::HasFatalFailure())
            return;
        bool isOver = true;
        auto go = [&](const std::string& what, auto step) {
            isOver = false;
            Game next = game;
            next.story += what + "; ";
            step(next);
            next.askIfNeeded();
            explore(next);
        };
        for (size_t i = 0; i < game.running.size(); ++i)
            goOn(game, i, go);
        if (game.question == Game::Asked)
            go("the server looks up the balance", [](Game& next) {
                next.questionAnswer = next.server;
                next.question = Game::Looked;
            });
        else if (game.question == Game::Looked)
            go("the client hears the balance", [](Game& next) {
                next.questionCall.ended = CallTimes::next();
                next.question = Game::NotAsked;
                next.take(next.sheet.answer(next.questionAnswer, next.questionCall));
            });
        if (!isOver)
            return;
        ++endings;
        mostQuestions = std::max(mostQuestions, game.questions);
        ASSERT_EQ(game.client, game.server) << game.story;
    }

private:
    template <class Go> void goOn(const Game& game, size_t i, Go go)
    {
        auto& one = game.running[i];
        auto& event = *one.event;
        auto step = [&](const char* what, auto then) {
            go(std::string(event.name) + " " + what, [&, i](Game& next) { then(next, next.running[i]); });
        };
        switch (one.step) {
        case Running::Waiting:
            if (event.hasNoCall)
                return step("is paid", [&](Game& next, Running& one) {
                    next.server += event.pays;
                    one.step = Running::Answered;
                });
            if (event.stake == 0)
                return step("is sent", send);
            return step("is staked", [&](Game& next, Running& one) {
                next.sheet.stake(event.stake, one.endpoint());
                next.client -= event.stake;
                if (++one.chips == event.chips)
                    one.step = Running::Staked;
            });
        case Running::Staked: return step("is sent", send);
        case Running::Sent:
            step("is processed", [&](Game& next, Running& one) {
                one.reported = next.server += event.pays - event.stake * event.chips + event.refused;
                next.server += event.paysBeside + event.laterResult;
                one.step = Running::Processed;
            });
            if (game.losses == 0)
                step("never arrives", lose);
            return;
        case Running::Processed:
            step("is answered", [&](Game& next, Running& one) {
                next.end(one, true);
                if (event.isLogin) {
                    next.sheet.restart(one.call);
                    next.client = one.reported;
                }
                if (event.reports)
                    next.take(next.sheet.report(one.reported, one.call));
                if (event.refused != 0)
                    next.client += next.sheet.takeBack(one.endpoint(), event.refused);
                next.sheet.onEnded(one.call, true);
                one.step = event.paysBeside != 0 ? Running::Answered
                    : event.laterResult != 0     ? Running::Credited
                                                 : Running::Over;
            });
            if (game.losses == 0)
                step("loses its answer", lose);
            return;
        case Running::Answered:
            return step("is credited", [&](Game& next, Running& one) {
                if (event.hasNoCall)
                    next.sheet.doubt();
                else
                    next.credit(event.paysBeside, one.call);
                one.step = event.laterResult != 0 ? Running::Credited : Running::Over;
            });
        case Running::Credited:
            return step("shows its second result", [&](Game& next, Running& one) {
                next.take(next.sheet.report(one.reported + event.laterResult, one.call));
                one.step = Running::Over;
            });
        case Running::Over: return;
        }
    }

    static void send(Game& next, Running& one)
    {
        one.call = {CallTimes::next()};
        next.sheet.onSent(one.call, one.endpoint());
        if (one.event->isAddedAhead)
            next.credit(one.event->pays, one.call);
        one.step = Running::Sent;
    }
    static void lose(Game& next, Running& one)
    {
        next.end(one, false);
        // Return the bet, as the game does when a spin is refused.
        next.client += next.sheet.takeBack(one.endpoint());
        one.step = Running::Over;
        ++next.losses;
    }
};

} // namespace

// Tries each pair of events, and some groups of three, in every possible order of their steps.
TEST(BalanceSheet, HasTheServersBalanceWhicheverAnswerComesFirst)
{
    Explorer explorer;
    auto explore = [&](std::vector<const BalanceEvent*> events) {
        Game game;
        for (auto* event : events)
            game.running.push_back({event});
        explorer.explore(game);
        return !testing::Test::HasFatalFailure();
    };
    for (auto& first : kEvents)
        for (auto* second = &first; second != std::end(kEvents); ++second)
            ASSERT_TRUE(explore({&first, second}));
    auto &jackpot = kEvents[1], &claim = kEvents[3], &shownClaim = kEvents[4], &entry = kEvents[5];
    ASSERT_TRUE(explore({&claim, &shownClaim, &entry}));
    ASSERT_TRUE(explore({&jackpot, &claim, &shownClaim}));
    EXPECT_LE(explorer.mostQuestions, 3);
}

TEST(BalanceSheet, IgnoresAnswersFromBeforeTheLogin)
{
    BalanceSheet sheet;
    CallTimes login{CallTimes::next()}, question{CallTimes::next()}, spin{CallTimes::next()};
    login.ended = CallTimes::next();
    sheet.restart(login);
    question.ended = spin.ended = CallTimes::next();
    EXPECT_FALSE(sheet.answer(70, question));
    sheet.report(70, spin);
    EXPECT_TRUE(sheet.mustAsk());
}
