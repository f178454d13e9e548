/*
 * Checks which goals of a challenge are active, how new records are merged into the known ones,
 * and which tasks an update creates. challenge() builds records from short texts, and ids() turns
 * the resulting lists back into texts that are easy to compare. The challenges go into the shared
 * ChallengePm, while a SlotRoomChallengePm keeps its own list for one room.
 */
#include "tests/client/pm/ModelFixture.h"

#include "data/challenge/ChallengeData.h"
#include "pm/challenge/ChallengePm.h"
#include "pm/challenge/SlotRoomChallengePm.h"
#include "ui/challenge/ChallengeViews.h"

namespace {
struct Challenges : Models {
    // Also set as the shared instance: the room's model is not given this object, yet the
    // challenges that it receives must turn up here.
    Ref<ChallengePm> model = ChallengePm::instance = make<ChallengePm>();

    // Creates a challenge. Each text is a cycle, and each letter is a goal: 'e' has ended, 'n' has just been completed,
    // 'o' is open. The ids of the goals count from 1.
    static Ref<ChallengeData> challenge(double id, std::vector<std::string> cycles, Json fields = Json::object())
    {
        // Counts on across the cycles, so {"en", "oo"} has the goals 1 and 2, then 3 and 4.
        int goalId = 0;
        fields["id"] = id;
        for (auto& cycle : cycles) {
            Json goals = Json::array();
            for (char state : cycle)
                goals.push_back(wire("171",
                    {{"id", ++goalId}, {"target", 5}, {"progress", state == 'o' ? 1 : 5},
                        {"completedNow", state == 'n'}}));
            fields["cycles"].push_back(wire("167", {{"goals", goals}}));
        }
        return read<ChallengeData>(wire("168", fields));
    }
    // Joins the ids without a separator, so they must stay below 10 to be told apart.
    template <class T> static std::string ids(Ref<List<Ref<T>>> list)
    {
        std::string text;
        for (auto each : list)
            text += std::to_string(int(each->id));
        return text;
    }
    static Ref<List<Ref<ChallengeData>>> all(std::vector<Ref<ChallengeData>> challenges)
    {
        auto list = make<List<Ref<ChallengeData>>>();
        for (auto& each : challenges)
            list->push(each);
        return list;
    }
};
} // namespace

TEST_F(Challenges, ACompletedGoalIsActiveUntilItsCompletionIsShown)
{
    struct {
        std::vector<std::string> cycles;
        bool parallel;
        // The active goals while a fresh completion still counts as active, and once it no longer
        // does. In "eno" that moves from goal 2 to goal 3; parallel goals are all active at once.
        const char *before, *after;
        // Both need a goal completed just now, so "ee", which ended earlier, sets neither.
        bool endsCycle, ends;
    } cases[] = {{{"eoo"}, false, "2", "2"}, {{"eoo"}, true, "23", "23"}, {{"eno"}, false, "2", "3"},
        {{"en", "oo"}, false, "2", "3", true}, {{"e", "en"}, false, "3", "", true, true}, {{"ee"}, false, "", ""},
        {{}, false, "", ""}};
    for (auto& each : cases) {
        auto data = challenge(1, each.cycles, {{"parallelGoals", each.parallel}});
        EXPECT_EQ(ids(data->getActiveGoals(true)), each.before);
        EXPECT_EQ(ids(data->getActiveGoals(false)), each.after);
        EXPECT_EQ(data->isCycleCompletedNow(), each.endsCycle);
        EXPECT_EQ(data->isEndedNow(), each.ends);
    }
}

TEST_F(Challenges, APartialRecordKeepsTheGoalsThatItLeavesOut)
{
    model->addOrReplaceChallenge(challenge(1, {"ono"}));
    auto partial = challenge(1, {"n"});
    // The mark has to be there before the record is added, since it makes the model keep the goals
    // 2 and 3 of the old record.
    partial->putAppendix("partialData", true);
    model->addOrReplaceChallenge(partial);
    EXPECT_EQ(model->getChallengeById(1), partial);
    EXPECT_EQ(ids(partial->getAllGoals()), "123");
    // Goal 2 was completed in the old record, so its completion must not be shown a second time.
    EXPECT_FALSE(partial->getGoalById(2)->isGoalCompletedNow());
    EXPECT_EQ(ids(partial->getActiveGoals(false)), "3");
}

TEST_F(Challenges, ASpinRemovesChallengesButAddsNone)
{
    auto room = make<SlotRoomChallengePm>();
    room->initOnRoomLogin(all({challenge(1, {}), challenge(2, {}), challenge(3, {}, {{"newVersion", true}})}));
    // Null means that the spin said nothing about challenges, so the room keeps its list.
    room->updateChallenges(nullptr);
    EXPECT_EQ(ids(room->challengeDataList()), "123");
    // Challenge 2 is missing and goes. Challenge 3 is missing too but stays, as it is marked
    // newVersion. Challenge 4 only reaches the shared model.
    room->updateChallenges(all({challenge(1, {}), challenge(4, {})}));
    EXPECT_EQ(ids(room->challengeDataList()), "13");
    EXPECT_TRUE(model->getChallengeById(4));
    room->replaceChallengeInRoom(1, challenge(5, {}));
    EXPECT_EQ(ids(room->challengeDataList()), "35");
}

TEST_F(Challenges, OnlyNewOnesAndCompletedGoalsMakeTasks)
{
    auto list = make<ChallengeDataList>();
    // Challenge 2 has a package but no news, and 4 has a completed goal but no package, so neither
    // gets a task.
    list->challengeDatas =
        all({challenge(1, {"o"}, {{"newVersion", true}}), challenge(2, {"o"}, {{"popupsPakUrl", "a"}}),
            challenge(3, {"n"}, {{"popupsPakUrl", "a"}}), challenge(4, {"n"})});
    auto tasks = as<TaskSequence>(model->createUpdateTasksFromChallengeDataList(list))->getTasks();
    ASSERT_EQ(tasks->size(), 2);
    EXPECT_TRUE(as<NewChallengeUpdateTask>(tasks->first()));
    EXPECT_EQ(as<ChallengeProgressPopup>(tasks->last())->challengeData->id, 3);
}
