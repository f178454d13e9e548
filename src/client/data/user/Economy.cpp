/*
 * Finds the XP level for a score, extends the list of levels in time and adds up level rewards.
 * The searches by score share completedLevels(), whose count of completed levels is also the
 * position of the level in progress. It remembers its last result and continues from there.
 * findLevel() is the search that also triggers a request near the end of the list; the response
 * then replaces the list with a longer one, which makes the next search start from the beginning.
 */
#include "data/user/Economy.h"

#include "common/utils/ListSearch.h"
#include "data/currencies/Currency.h"
#include "data/shop/PurchasePrice.h"
#include "platform/clock/Clock.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/OrvixRPC.h"

static constexpr int kNearTheEnd = 20, kMoreLevels = 501;
static constexpr double kLongestWaitMs = 120'000;

Ref<OrvixRPCObject> Economy::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // The searches read each entry without a null check, so empty entries must go before the list
    // is used.
    if (levelValues)
        std::erase(levelValues->items(), nullptr);
    return this;
}

// ---- Levels ----

int Economy::completedLevels(double score)
{
    if (!levelValues)
        return 0;
    auto& levels = levelValues->items();
    // Continues from the last count only if the list is the same object and the score hasn't
    // dropped; otherwise it counts from 0. Changing the entries of the same list in place would
    // therefore leave an outdated count.
    size_t count = _searchedLevels == levelValues && score >= _searchedScore ? size_t(_searchedCount) : 0;
    // Reaching the needed score exactly completes a level. If the levels need 100, 250 and 500, a
    // score of 100 gives 1, and 600 gives 3.
    while (count < levels.size() && !(levels[count]->scoreNeededToComplete > score))
        ++count;
    _searchedLevels = levelValues;
    _searchedScore = score;
    return _searchedCount = int(std::min(count, levels.size()));
}

Ref<UserXpLevel> Economy::levelAt(int position) const
{
    // Accepts positions outside the list, so callers can pass a count minus or plus one without
    // checking it.
    return levelValues && position >= 0 && position < levelValues->size() ? levelValues[position] : nullptr;
}

Ref<UserXpLevel> Economy::findLevel(double score)
{
    auto level = levelAt(completedLevels(score));
    // With levels that need 100, 250 and 500, a score of 600 gives position 3, which doesn't
    // exist, so the last level is used. It stays null only if there are no levels.
    if (!level)
        level = findLastLevel();
    if (level)
        fetchLevelsIfNear(*level);
    return level;
}

// Null while the first level isn't completed, because the position is then -1.
Ref<UserXpLevel> Economy::findPreviousLevel(double score) { return levelAt(completedLevels(score) - 1); }

// This is the level after the one in progress, not the one in progress itself. Unlike findLevel(),
// it returns null past the end of the list.
Ref<UserXpLevel> Economy::findNextLevel(double score) { return levelAt(completedLevels(score) + 1); }

Ref<UserXpLevel> Economy::findLastLevel() const { return levelValues ? levelAt(levelValues->size() - 1) : nullptr; }

Ref<UserXpLevel> Economy::getLevelByNumber(int levelNumber) const
{
    return firstIn(levelValues, [&](const UserXpLevel& level) { return level.levelNumber == levelNumber; });
}

void Economy::fetchLevelsIfNear(const UserXpLevel& level)
{
    // The list can't be empty here, because findLevel() has just found a level in it. If the last
    // level is 100, levels below 80 request nothing, and from 80 on the client asks for levels 101
    // to 601.
    double last = findLastLevel()->levelNumber;
    if (level.levelNumber < last - kNearTheEnd || Clock::the().uptime() < _nextFetchTime)
        return;
    // Set before the call, so that further searches don't send the same request while this one is
    // pending. A lost response blocks new requests for two minutes.
    _nextFetchTime = Clock::the().uptime() + kLongestWaitMs;
    auto request = make<GetUserXpLevelsRequest>(toInt32(last + 1), toInt32(last + kMoreLevels));
    make<OrvixRPC>("userFacade", "getUserXpLevels", request)
        ->addCallback({this, &Economy::onGetUserXpLevelsResponse})
        ->ignoreErrors()
        ->call();
}

void Economy::onGetUserXpLevelsResponse(Ref<GetUserXpLevelsResponse> response, Ref<GetUserXpLevelsRequest> request)
{
    // Ignores a late response if its levels were already received with another one.
    if (auto last = findLastLevel(); last && request && request->minLevel <= last->levelNumber)
        return;
    // The wait ends now, so the next levels can be requested as soon as they are needed.
    _nextFetchTime = 0;
    // Builds a new list instead of extending the old one. completedLevels() recognizes the change
    // by the different object and drops its remembered count.
    auto levels = presentIn(levelValues);
    std::ranges::copy(presentIn(response ? response->levelValues : nullptr), std::back_inserter(levels));
    levelValues = make<List<Ref<UserXpLevel>>>(std::move(levels));
}

// ---- What they give ----

double Economy::sumOfLevels(int from, int to, Function<double(Ref<UserXpLevel>)> amountOf) const
{
    double sum = 0;
    // The end is exclusive: from 5 to 8 adds levels 5, 6 and 7. The sum stops at the first level
    // that isn't in the list, and is 0 if the new number isn't higher than the old one.
    for (int number = from; number < to; ++number) {
        auto level = getLevelByNumber(number);
        if (!level)
            break;
        sum += amountOf(level);
    }
    return sum;
}

double Economy::computeBonusPayout(int oldLevelNumber, int newLevelNumber) const
{
    return sumOfLevels(oldLevelNumber, newLevelNumber, [](Ref<UserXpLevel> level) { return level->bonusPayout(); });
}

double Economy::computeVipScoreBonus(int oldLevelNumber, int newLevelNumber) const
{
    // The factor of the player's current VIP level applies to the whole sum, or 1 if no level is
    // known. Additions of 10 and 20 with a factor of 1.5 give 45.
    auto vipLevel = VipLevelPm::instance ? VipLevelPm::instance->getUserCurrentVipLevel() : nullptr;
    return sumOfLevels(oldLevelNumber, newLevelNumber, [](Ref<UserXpLevel> level) { return level->vipScoreAddition; })
        * (vipLevel ? vipLevel->vipScoreAdditionFactor : 1);
}

Ref<PurchasePrice> Economy::findPurchasePrice(double purchasePrice) const
{
    Ref<PurchasePrice> found;
    // Relies on the ascending order, since each lower price replaces the one found before. With
    // prices 5, 10 and 20, a purchase at 12 finds 10, one at exactly 10 finds 5, and one at 3
    // finds 5.
    for (auto& step : presentIn(purchasePrices))
        if (!found || step->price < purchasePrice)
            found = step;
    return found;
}

double Economy::getFacebookConnectBonus(Text currencyProgramName) const
{
    auto bonus = CurrencyData::findByProgramName(facebookConnectBonuses, currencyProgramName);
    return bonus ? bonus->amount : NaN;
}
