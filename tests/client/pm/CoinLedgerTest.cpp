/*
 * Checks that the player's coins agree with the server's when answers come late, in another order
 * or not at all. The tests send calls with claim() and spin(), then settle them with answers() or
 * refuse(). expect() compares the model balance with the visual one, which can lag behind until a
 * spin's outcome is shown.
 */
#include "tests/client/pm/ModelFixture.h"

#include "pm/CoinLedger.h"
#include "rpc/OrvixRPC.h"
#include "services/user/UserMessages.h"

namespace {
// Must match the facade and method that spin() calls, because the bet is booked under this name.
constexpr const char* kSpin = "roomFacade.performSpin";

struct Coins : Models {
    void SetUp() override
    {
        Models::SetUp();
        logIn();
    }
    // These functions make calls whose answers contain an amount in the field `balance`.
    void claim()
    {
        call("giftFacade", "claim",
            [](Ref<GetUserBalanceResponse> answer) { CoinLedger::credit(answer->balance, answer); });
    }
    void spin(double bet)
    {
        // The bet is staked before the call and leaves the balance at once.
        CoinLedger::stake(bet, kSpin);
        call("roomFacade", "performSpin", [](Ref<GetUserBalanceResponse> answer) {
            CoinLedger::takeBalance(answer->balance, answer, CoinLedger::Show::Later);
        });
    }
    void call(const char* facade, const char* method, OrvixRPC::Callback callback)
    {
        make<OrvixRPC>(facade, method, nullptr, callback)->ignoreErrors()->call();
    }
    void answers(const char* method, double amount) { reply(method, wire("388", {{"balance", amount}})); }
    void refuse(const char* method)
    {
        // Settles the latest call of this method, so older ones stay open.
        callsOf(method).back()->reply(Json{{"success", false}, {"errorMessage", "No."}}.dump());
    }
    size_t questions() { return callsOf("getUserBalance").size(); }
    void expect(double balance, double shown)
    {
        EXPECT_EQ(user->userBalanceModel(), balance);
        EXPECT_EQ(user->userBalanceVisual(), shown);
    }
};
} // namespace

TEST_F(Coins, APrizeDuringASpinIsClarifiedByAskingForTheBalance)
{
    // 5000 - 100 + 600 gives 5500. The spin's 6500 goes into the model after the question, but
    // stays hidden until showOutcome().
    spin(100);
    claim();
    answers("claim", 600);
    expect(5500, 5500);
    answers("performSpin", 6500);
    ASSERT_EQ(questions(), 1u) << "the 6500 may or may not hold the prize";
    answers("getUserBalance", 6500);
    expect(6500, 5500);
    claim();
    answers("claim", 7);
    expect(6507, 5507);
    CoinLedger::showOutcome();
    user->updateVisualBalanceFromModel();
    expect(6507, 6507);
}

TEST_F(Coins, APrizeThatMayBeInTheBalanceAlreadyIsAddedLater)
{
    spin(100);
    claim();
    answers("performSpin", 5500);
    CoinLedger::showOutcome();
    user->updateVisualBalanceFromModel();
    // The 5500 may already contain the prize (4900 + 600), so it is not added again, and the
    // question confirms that.
    answers("claim", 600);
    expect(5500, 5500);
    answers("getUserBalance", 5500);
    expect(5500, 5500);
}

TEST_F(Coins, AfterALostAnswerTheServerIsAskedUntilItAnswers)
{
    claim();
    refuse("claim");
    ASSERT_EQ(questions(), 1u);
    refuse("getUserBalance");
    // Another change does not repeat the failed question; only the passing of time does.
    CoinLedger::credit(1, {});
    expect(5001, 5001);
    EXPECT_EQ(questions(), 1u);
    clock->advance(20'000);
    ASSERT_EQ(questions(), 2u);
    answers("getUserBalance", 5601);
    expect(5601, 5601);
}

TEST_F(Coins, APrizeOfThePreviousPlayerIsNotPaidToTheNext)
{
    claim();
    Models::answer["user"].update({{"id", 8}, {"balance", 70}});
    logIn();
    // The claim was sent before player 8 signed in, so its 600 must not reach the 70.
    answers("claim", 600);
    expect(70, 70);
    answers("getUserBalance", 70);
    expect(70, 70);
}

TEST_F(Coins, ARefusedBetIsReturned)
{
    spin(100);
    expect(4900, 4900);
    CoinLedger::takeBackStake(kSpin);
    expect(5000, 5000);
}

TEST_F(Coins, ARefusedFreeSpinShowsTheServersBalance)
{
    // Even a bet of 0 holds back the visual balance, which therefore stays at 5000.
    CoinLedger::stake(0, kSpin);
    claim();
    refuse("claim");
    answers("getUserBalance", 5600);
    expect(5600, 5000);
    CoinLedger::showOutcome();
    CoinLedger::takeBackStake(kSpin);
    expect(5600, 5600);
}

TEST_F(Coins, EachChangeNamesItsReason)
{
    claim();
    answers("claim", 600);
    auto trace = CoinLedger::trace().str();
    // The amount with the balances around it, the place of the credit, and the answer's type.
    for (auto* part : {"+600: 5000 -> 5600", "CoinLedgerTest.cpp:", "GetUserBalanceResponse"})
        EXPECT_NE(trace.find(part), std::string::npos) << part << " is missing in\n" << trace;
}
