/*
 * Answers what a race needs to show: the prize for a rank, the app user's group and the order of
 * the groups. Reading a game links each group to it, numbers the groups in viewRank and passes
 * each group's rank on to its players, so sorting by viewRank makes sense only after
 * fromJSONObject. Groups are looked up by their own index, not by their position in the list.
 */
#include "data/cashRace/CashRaceData.h"

#include "common/utils/HashMap.h"
#include "common/utils/ListSearch.h"
#include "data/user/SignedInUser.h"

using Groups = List<Ref<CashRaceGroupData>>;

Ref<HashMap> CashRaceDefinition::toSharedMap(Ref<CashRaceDefinition> definition)
{
    if (!definition)
        return nullptr;
    auto map = make<HashMap>();
    map->put("lobbyPakUrl", definition->lobbyPakUrl);
    map->put("lobbyPakPriority", definition->lobbyPakPriority);
    map->put("gameDefinitionId", definition->gameDefinitionId);
    return map;
}

Ref<CashRacePrizeDefinition> CashRaceDefinition::getPrizeDefinitionForRank(int rank) const
{
    // Each prize holds from its rank up to the next one's, so the prizes must be sorted by
    // ascending rank. With ranks 1, 2 and 5, rank 4 gets the second prize, rank 9 the third and
    // rank 0 none.
    Ref<CashRacePrizeDefinition> band;
    for (auto& next : presentIn(prizes)) {
        if (next->rank > rank)
            break;
        band = next;
    }
    return band;
}

int CashRaceDefinition::getPrizeDefinitionIndexForRank(int rank) const
{
    auto band = getPrizeDefinitionForRank(rank);
    return band ? prizes->indexOf(band) : -1;
}

Ref<OrvixRPCObject> CashRaceGroupStarsMissionData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    CashRaceGroupMissionData::fromJSONObject(jsonObject);
    double sum = 0;
    for (auto& symbol : presentIn(appUserStars))
        sum += symbol->stars;
    _appUserSpinScore = toInt32(sum);
    return this;
}

bool CashRacePlayerData::isAppUser() const { return isSignedIn(userId); }

bool CashRaceGroupData::isAppUserGroup() const
{
    return bool(firstIn(players, [](auto& player) { return player.isAppUser(); }));
}

Text CashRaceGroupData::getGroupName() const
{
    if (!name.isNull())
        return name;
    auto all = presentIn(players);
    if (all.empty())
        return Text("Group ") + index;
    // An unnamed group goes by its first player, so the app user must be listed first to make it
    // "YOU".
    return all.front()->isAppUser() ? "YOU" : all.front()->firstName;
}

// ---- A game ----

Ref<OrvixRPCObject> CashRaceGameData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    int place = 0;
    for (auto group : getGroupsSortedByRank()) {
        group->gameData = this;
        // Tied groups still get different places: ranks 1, 1 and 3 become viewRank 1, 2 and 3,
        // while the players keep the tied rank.
        group->viewRank = ++place;
        for (auto& player : presentIn(group->players))
            player->groupRank = group->rank;
    }
    return this;
}

Ref<CashRacePlayerData> CashRaceGameData::getAppUser() const
{
    for (auto& group : presentIn(groups))
        if (auto player = firstIn(group->players, [](auto& each) { return each.isAppUser(); }))
            return player;
    return nullptr;
}

int CashRaceGameData::getAppUserGroupIndex() const
{
    auto group = firstIn(groups, [](auto& each) { return each.isAppUserGroup(); });
    return group ? group->index : -1;
}

Ref<CashRaceGroupData> CashRaceGameData::getAppUserGroup() const { return getGroup(getAppUserGroupIndex()); }

Ref<CashRaceGroupData> CashRaceGameData::getGroup(int index) const
{
    return firstIn(groups, [&](auto& group) { return group.index == index; });
}

Ref<Groups> CashRaceGameData::getGroupsSortedByRank() const
{
    auto sorted = make<Groups>(presentIn(groups));
    // The index decides between equal ranks, so the order doesn't depend on how the groups
    // arrived.
    sorted->sort([](auto& a, auto& b) { return std::pair(a->rank, a->index) < std::pair(b->rank, b->index); });
    return sorted;
}

Ref<Groups> CashRaceGameData::getGroupsSortedByViewRank() const
{
    auto sorted = make<Groups>(presentIn(groups));
    sorted->sort([](auto& a, auto& b) { return a->viewRank < b->viewRank; });
    return sorted;
}

bool CashRaceGameData::shouldDisplayEndPopup(Ref<CashRaceDefinition> definition) const
{
    // Only leaderboardMode makes the popup depend on a prize; there, a player without one, or no
    // app user, means no popup.
    if (!definition || !definition->leaderboardMode)
        return true;
    auto player = getAppUser();
    return player && (player->prize > 0 || player->prizeInDollars > 0 || player->energyPrize > 0);
}
