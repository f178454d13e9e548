/*
 * Checks how match records credit wins to the two players and how a poll copes with an answer it
 * can't read. The fixture signs in user 1, and match builds the JSON of a game between that user
 * and player 2. The records find the app user through the global UserPm, so it must be set before
 * they are asked.
 */
#include "data/matches/MatchData.h"
#include "data/matches/MatchRequests.h"
#include "platform/clock/manual/ManualClock.h"
#include "pm/UserPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "tests/Test.h"
#include "ui/polling/DataPollingRequest.h"

struct MatchRecords : testing::Test {
    MatchRecords()
    {
        OrvixDtoLibrary_Shared::init();
        UserPm::instance = make<UserPm>();
        UserPm::instance->user = make<User>();
        UserPm::instance->user->id = 1;
    }
    // The instance is global, so it is cleared to keep this user out of later tests.
    ~MatchRecords() override { UserPm::instance = nullptr; }

    // Returns a match in which each spin has scored 10 points. The opponent is the first player in the list.
    static Text match(int ownSpins, int opponentSpins, Text result = "MatchNotEnded")
    {
        auto player = [](int id, int spins) {
            return R"({"$": "254", "userId": )" + Text::of(id) + R"(, "spinsPlayed": )" + spins + R"(, "score": )"
                + 10 * spins + "}";
        };
        // Player 2 comes first, so the app user has to be found by id and not by position.
        return R"({"$": "247", "matchId": 7, "matchUserResult": ")" + result + R"(", "matchUserDataList": [)"
            + player(2, opponentSpins) + "," + player(1, ownSpins) + "]}";
    }
    template <class T = MatchData> static Ref<T> read(Text json)
    {
        return as<T>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(json)));
    }

    Ref<ManualClock> clock = ManualClock::install();
};

TEST_F(MatchRecords, AResultCountsForTheWinnerAndATieForBoth)
{
    // The result is told from the app user's side. A tie credits both players, a technical loss
    // counts like a loss, and a match that hasn't ended credits no one.
    for (auto [result, own, other] :
        {std::tuple{"Win", 1, 0}, {"Tie", 1, 1}, {"Loss", 0, 1}, {"TechnicalLoss", 0, 1}, {"MatchNotEnded", 0, 0}}) {
        auto data = read(match(1, 1, result));
        data->updateMatchesWonInternally();
        EXPECT_EQ(std::pair(data->getAppUser()->matchesWon, data->getOpponent()->matchesWon), std::pair(own, other))
            << result;
    }
}

TEST_F(MatchRecords, AnUnknownResultOnlyRemovesThatAnswerFromAPoll)
{
    auto answer = [](Text match) { return R"({"$": "249", "matchData": )" + match + "}"; };
    auto poll = read<DataPollingResponse>(
        R"({"$": "183", "responses": [)" + answer(match(1, 1, "Draw")) + "," + answer(match(2, 2)) + "]}");
    // The failed answer leaves a null in its place, so the second one keeps index 1. Its own
    // player made 2 spins, hence 20 points.
    EXPECT_EQ(poll->responses[0], nullptr);
    EXPECT_EQ(as<MatchDataResponse>(poll->responses[1])->matchData->getAppUser()->score, 20);
}
