/*
 * Works out which cycle and goals of a challenge are current, and completes new data with values
 * from older data. Parsing connects the cycles to their challenge; a later merge, which takes
 * effect once per object, fills gaps in the first cycle. Searches follow the list order, so the
 * first goal that still counts as active decides the current cycle.
 */
#include "data/challenge/ChallengeData.h"

#include "GameClock.h"
#include "common/utils/ListSearch.h"

using Goals = List<Ref<ChallengeGoalData>>;

// With `before`, a goal completed just now still counts: at 10 of 10 with `completedNow`, it is
// active for true and ended for false.
static auto isActive(bool before)
{
    return [before](const ChallengeGoalData& goal) { return !goal.isGoalEnded() || (before && goal.completedNow); };
}

static auto hasId(double id)
{
    return [id](const ChallengeGoalData& goal) { return goal.id == id; };
}

void ChallengeCycleData::connectObjects()
{
    goals = allIn(goals, [](auto&) { return true; });
}

// Old goals come first, in their old order, and goals with new ids follow. Received values win;
// old ones only replace a missing type or description, or a target of 0 or less.
void ChallengeCycleData::mergeDataFromOldCycle(Ref<ChallengeCycleData> oldCycle)
{
    auto merged = make<Goals>();
    for (auto& old : presentIn(oldCycle->goals)) {
        auto goal = firstIn(goals, hasId(old->id));
        if (!goal) {
            // Creates a new object, because the old one can still be needed to show that the goal was completed.
            goal = make<ChallengeGoalData>();
            goal->id = old->id;
            // An ended goal gets at least its target: 8 of 10 with `completedNow` becomes 10 of
            // 10. The copy thus still counts as ended, although its own `completedNow` stays
            // false.
            goal->progress = old->isGoalEnded() ? std::max(old->progress, old->target) : old->progress;
        }
        goal->goalType = goal->goalType ? goal->goalType : old->goalType;
        goal->description = goal->description ? goal->description : old->description;
        goal->target = goal->target > 0 ? goal->target : old->target;
        merged->push(goal);
    }
    for (auto& goal : presentIn(goals))
        if (!merged->contains(goal))
            merged->push(goal);
    goals = merged;
}

Ref<OrvixRPCObject> ChallengeData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    auto self = BaseOrvixRPCObject::fromJSONObject(jsonObject);
    for (auto& cycle : presentIn(cycles)) {
        cycle->challenge = this;
        cycle->connectObjects();
    }
    return self;
}

Ref<ChallengeCycleData> ChallengeData::getActiveCycle(bool beforeCompletionFlow, bool fallbackToLast)
{
    auto all = presentIn(cycles);
    for (auto& cycle : all)
        if (firstIn(cycle->goals, isActive(beforeCompletionFlow)))
            return cycle;
    return fallbackToLast && !all.empty() ? all.back() : nullptr;
}

Ref<Goals> ChallengeData::getAllGoals()
{
    auto all = make<Goals>();
    for (auto& cycle : presentIn(cycles))
        for (auto& goal : presentIn(cycle->goals))
            all->push(goal);
    return all;
}

Ref<ChallengeGoalData> ChallengeData::getActiveGoal(bool includeCompletedNow)
{
    return firstIn(getAllGoals(), isActive(includeCompletedNow));
}

// Takes goals from the current cycle only. If its first goal has ended and two are open, parallel
// goals give both, sequential ones just the first open one.
Ref<Goals> ChallengeData::getActiveGoals(bool beforeUpdateFlow)
{
    auto active = make<Goals>();
    if (auto cycle = getActiveCycle(beforeUpdateFlow))
        for (auto& goal : presentIn(cycle->goals))
            if (isActive(beforeUpdateFlow)(*goal) && (parallelGoals || active->isEmpty()))
                active->push(goal);
    return active;
}

Ref<ChallengeGoalData> ChallengeData::getCompletedNowGoal()
{
    return firstIn(getAllGoals(), [](const ChallengeGoalData& goal) { return goal.completedNow; });
}

Ref<ChallengeGoalData> ChallengeData::getNextGoal(Ref<ChallengeGoalData> goal)
{
    auto all = getAllGoals();
    int index = all->indexOf(goal);
    if (index < 0 || index + 1 == all->size())
        return nullptr;
    return all[index + 1];
}

// Compares ids, so a goal object from other data is found too; the first cycle with that id
// decides.
int ChallengeData::getGoalIndex(Ref<ChallengeGoalData> goal)
{
    for (auto& cycle : presentIn(cycles))
        if (auto own = goal ? firstIn(cycle->goals, hasId(goal->id)) : nullptr)
            return cycle->goals->indexOf(own);
    return -1;
}

Ref<ChallengeGoalData> ChallengeData::getGoalById(double goalId) { return firstIn(getAllGoals(), hasId(goalId)); }

std::vector<Ref<MiniGameData>> ChallengeData::miniGamesWonNow()
{
    std::vector<Ref<MiniGameData>> games;
    for (auto goal : getAllGoals())
        if (goal->isGoalCompletedNow() && goal->miniGameData)
            games.push_back(goal->miniGameData);
    if (isEndedNow() && miniGameData)
        games.push_back(miniGameData);
    return games;
}

bool ChallengeData::hasChildren()
{
    return bool(firstIn(getAllGoals(),
        [](const ChallengeGoalData& goal) { return goal.goalType == ChallengeGoalType::ChildChallenge; }));
}

bool ChallengeData::isExpired() { return endTime > -1 && GameClock::availableNow() >= endTime; }

// Without a list of rooms, a `SystemWide` challenge is in every room and a `Room` one in none.
bool ChallengeData::isInRoom(double roomId)
{
    bool isListed = roomIds && roomIds->contains(roomId);
    return challengeType == ChallengeType::Room ? isListed : challengeType == ChallengeType::SystemWide && !isListed;
}

void ChallengeData::mergeDataFromOldChallenge(Ref<ChallengeData> oldChallenge)
{
    if (!oldChallenge || isMarked("challengeMerged"))
        return;
    putAppendix("challengeMerged", true);
    auto own = presentIn(cycles), old = presentIn(oldChallenge->cycles);
    // With two old cycles and one new one, the second old cycle is the source; otherwise it is the
    // first.
    if (!own.empty() && !old.empty())
        own[0]->mergeDataFromOldCycle(old[old.size() == 2 && own.size() == 1 ? 1 : 0]);
}
