// What the records of tournaments, leaderboards and ace tournaments work out.
#include "GameClock.h"
#include "common/utils/ListSearch.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "data/lobby/Room.h"
#include "data/tournaments/TournamentMessages.h"
#include "data/user/Economy.h"
#include "data/user/User.h"
#include "data/vip/VipLevel.h"
#include "pm/LobbyPm.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/definition/starscript/SharedMap.h"

static double now() { return GameClock::availableNow(); }

// Without a user manager or a loaded user, no id matches, so every isAppUser() here returns false
// until the user is there.
static bool isSignedIn(double userId)
{
    return UserPm::instance && UserPm::instance->user && UserPm::instance->user->id == userId;
}

// ---- Tournaments ----

double TournamentDefinition::getMultiplier() const
{
    // The level is the VIP level or the XP level, depending on the definition, and 0 if it is not
    // known. With entries for levels 1, 10 and 20 and factors 1, 2 and 5, level 15 gives 2. If no
    // entry fits, the factor is 1.
    auto xpLevel = UserPm::instance ? UserPm::instance->userXpLevel() : nullptr;
    auto vipLevel = VipLevelPm::instance ? VipLevelPm::instance->getUserCurrentVipLevel() : nullptr;
    int level = _vipLevelBased ? (vipLevel ? vipLevel->levelNumber : 0) : (xpLevel ? xpLevel->levelNumber : 0);

    double multiplier = 1;
    for (auto& entry : presentIn(levelDefinitions)) {
        // Stopping here requires entries in ascending order of minLevel. A lower entry after a
        // higher one would not be reached.
        if (entry->minLevel > level)
            break;
        multiplier = entry->multiplier;
    }
    // Only definitions based on the XP level get the extra factor: 2 from the entries and a
    // contestMultiplier of 1.5 give 3.
    return !_vipLevelBased && xpLevel ? multiplier * xpLevel->contestMultiplier : multiplier;
}

int TournamentDefinition::playersCount() const
{
    return tournamentType == TournamentType::SitAndGo ? _maxPlayers : _currentPlayers;
}

void TournamentDefinition::updateTournamentData(double newTournamentId, double expiryTime, bool completed)
{
    tournamentId = newTournamentId;
    completedTournament = completed;
    // The id and the completed flag are replaced in any case; only the expiry time has a value
    // that means "keep the old one".
    if (!std::isnan(expiryTime))
        tournamentExpiryTime = expiryTime;
}

Text TournamentDefinition::toString() const
{
    return Text("TournamentDefinition{_id=") + id + ",_programName=" + programName + "}";
}

bool TournamentPlayer::isAppUser() const { return isSignedIn(id); }

Ref<TournamentPlayer> TournamentData::appUser()
{
    // Only a found entry is remembered. A null result is searched for again on the next call, so
    // the player can still be found once the user has loaded.
    if (!_appUser)
        _appUser = firstIn(players, [](auto& player) { return player.isAppUser(); });
    return _appUser;
}

Ref<TournamentPlayer> TournamentData::getPlayer(double playerId) const
{
    return firstIn(players, [&](auto& player) { return player.id == playerId; });
}

bool TournamentData::isOlderThan(Ref<TournamentData> other)
{
    // Equal counts return true, so of two states with 12 spins each is older than the other.
    return appUser() && other->appUser() && appUser()->totalSpinsPlayed <= other->appUser()->totalSpinsPlayed;
}

bool TournamentData::isOver() const { return ended || now() > expiryTime; }

Ref<OrvixRPCObject> JoinTournamentResponse::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // The base class reads first, so that the status set below is not overwritten. The server's
    // "RejectedNotEnoughMoney" has a different name among the constants here.
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    if (jsonObject->getString("joinStatus") == "RejectedNotEnoughMoney")
        joinStatus = TournamentJoinStatus::RejectedInsufficientFunds;
    return this;
}

bool TournamentHistoryRecord::isTournamentEnded() const { return _tournamentEnded || now() > expiryTime; }

// ---- Slot leaderboards ----

bool SlotLeaderboardPlayer::isAppUser() const { return isSignedIn(userId); }

bool SlotLeaderboardData::isPending() const { return now() < startTime; }

bool SlotLeaderboardData::isRunning(double limitSeconds) const
{
    // Times are in milliseconds, the limit is in seconds. With an expiry time of 100000 and a
    // limit of 30, the leaderboard counts as running up to and including 70000.
    return now() >= startTime && now() <= expiryTime - limitSeconds * 1000;
}

Ref<SlotLeaderboardPlayer> SlotLeaderboardData::appUser()
{
    if (!_appUser)
        _appUser = firstIn(appUserList, [](auto& player) { return player.isAppUser(); });
    return _appUser;
}

Ref<SlotLeaderboardPlayer> SlotLeaderboardData::getPlayer(double userId) const
{
    auto hasId = [&](auto& player) { return player.userId == userId; };
    // A player who is in both lists is returned from appUserList, because it is searched first.
    auto player = firstIn(appUserList, hasId);
    return player ? player : firstIn(top3List, hasId);
}

Ref<OrvixRPCObject> SlotLeaderboardDefinition::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // The reset comes before the reading, so it cannot erase anything that the reading stores.
    lastKnownPrizePool = 0;
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}

static Ref<List<double>> unlockedFirst(const Ref<List<double>>& roomIds)
{
    if (!roomIds)
        return nullptr;
    // Sorting a copy leaves the given list as it is. The partition is stable: if rooms 2 and 4 of
    // 1, 2, 3, 4 are unlocked, the result is 2, 4, 1, 3. A room that the lobby doesn't know counts
    // as locked. Both managers must exist if the list has entries.
    auto sorted = roomIds->copy();
    std::ranges::stable_partition(sorted->items(), [](double id) {
        auto room = LobbyPm::instance->getRoomById(id);
        return room && UserPm::instance->canEnterMinLevelNumber(room->lobbyEntryMinLevelNumber);
    });
    return sorted;
}

void SlotLeaderboard::sortRoomIdsByUnlockedFirst() { roomIds = unlockedFirst(roomIds); }
void SlotLeaderboardHistoryRecord::sortRoomIdsByUnlockedFirst() { roomIds = unlockedFirst(roomIds); }

// ---- Bet leaderboards ----

bool BetLeaderboardPlayer::isAppUser() const { return isSignedIn(userId); }

Ref<BetLeaderboardPlayer> BetLeaderboardBetLevel::getAppUser() const
{
    return firstIn(appUserList, [](auto& player) { return player.isAppUser(); });
}

bool BetLeaderboard::started() const { return startTime <= now(); }
// The end time itself still belongs to the leaderboard, whereas an ace tournament has already
// ended at its end time.
bool BetLeaderboard::ended() const { return endTime < now(); }

template <class Level> static Ref<Level> levelOfBet(const Ref<List<Ref<Level>>>& list, double bet)
{
    auto levels = presentIn(list);
    // The last level is the choice if the bet is below every minimum. Otherwise the last level in
    // list order with a low enough minimum wins: for minimums 10, 50 and 100, a bet of 60 gives
    // the level of 50. No levels give null.
    Ref<Level> chosen = levels.empty() ? nullptr : levels.back();
    for (auto& level : levels)
        if (level->minBet <= bet)
            chosen = level;
    return chosen;
}

Ref<BetLeaderboardBetLevel> BetLeaderboard::getBetLevelByBetAmount(double bet) const
{
    return levelOfBet(betLevels, bet);
}

Ref<BetLeaderboardDefinitionBetLevel> BetLeaderboardDefinition::getBetLevelByBetAmount(double bet) const
{
    return levelOfBet(betLevels, bet);
}

static std::vector<Ref<BetLeaderboardPlayer>> ownRowsOf(const BetLeaderboard& leaderboard)
{
    // The player can have a row in several bet levels, so all of them are collected for the total
    // and the best rank.
    std::vector<Ref<BetLeaderboardPlayer>> rows;
    for (auto& level : presentIn(leaderboard.betLevels))
        for (auto& player : presentIn(level->appUserList))
            if (player->isAppUser())
                rows.push_back(player);
    return rows;
}

double BetLeaderboard::getAppUserTotalWin() const
{
    double total = 0;
    for (auto& row : ownRowsOf(*this)) {
        // The negated comparison also catches NaN. One such row makes the whole total -1: wins of
        // 500 and 300 give 800, but 500 and NaN give -1.
        if (!(row->winAmount >= 0))
            return -1;
        total += row->winAmount;
    }
    return total;
}

int BetLeaderboard::getAppUserBestRank() const
{
    // NO_RANK remains the result if the player has no row.
    int best = NO_RANK;
    for (auto& row : ownRowsOf(*this))
        best = std::min(best, row->rank);
    return best;
}

Ref<OrvixRPCObject> BetLeaderboardAckResponse::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // A shared script function reads the list. It gets the JSON and this object to work on, and
    // the base class's reading is not called here.
    SharedMap::invoke(
        "Challenge.parseChallengeDataList", arrayOf(jsonObject, "challengeDataList", Ref(this), "challengeDataList"));
    return this;
}

// ---- Ace tournaments ----

Ref<AceTournamentBetLevelDefinition> AceTournamentDefinition::getBetLevelByJoinBet(double joinBet) const
{
    // The bet must match exactly. An amount between two levels gives null, unlike in the bet
    // leaderboards.
    return firstIn(betLevels, [&](auto& level) { return level.joinBet == joinBet; });
}

Ref<AceTournamentFlyingObjectDefinition> AceTournamentDefinition::getFlyingObjectByProgramName(Text programName) const
{
    return firstIn(flyingObjects, [&](auto& object) { return object.programName == programName; });
}

void AceTournamentDefinition::setHasFreeEntry(bool hasFreeEntry)
{
    // Only the first bet level takes the flag; the others keep theirs. Without levels nothing
    // happens.
    if (auto levels = presentIn(betLevels); !levels.empty())
        levels.front()->hasFreeEntry = hasFreeEntry;
}

bool AceTournamentPlayerData::isAppUser() const { return isSignedIn(userId); }

bool AceTournamentData::isStarted() const { return now() >= startTime; }
bool AceTournamentData::isEnded() const { return now() >= endTime; }

Ref<AceTournamentStatus> AceTournamentData::tournamentStatus() const
{
    // The order of the checks matters: the closed flag has no effect before the end time has been
    // reached.
    if (!isStarted())
        return AceTournamentStatus::Pending;
    if (!isEnded())
        return AceTournamentStatus::Playing;
    return closed ? AceTournamentStatus::Closed.ref() : AceTournamentStatus::Ended.ref();
}

Ref<AceTournamentPlayerData> AceTournamentData::getAppUser() const
{
    // The result is not remembered, so a changed player list takes effect on the next call.
    return firstIn(players, [](auto& player) { return player.isAppUser(); });
}

Ref<AceTournamentPlayerData> AceTournamentData::getPlayer(double userId) const
{
    return firstIn(players, [&](auto& player) { return player.userId == userId; });
}
