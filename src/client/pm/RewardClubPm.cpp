/*
 * Keeps the reward clubs from the login and answers questions about them by searching the list.
 * Each login message replaces the whole list, even with null, and joining a club later either
 * changes the entry or appends one.
 */
#include "pm/RewardClubPm.h"

#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/rewardclub/RewardClubData.h"
#include "rpc/CallFailure.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

void RewardClubPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto login = message->response()->appLoginRewardClub;
    _clubs = login ? login->rewardClubDatas : nullptr;
}

Ref<RewardClubData> RewardClubPm::getRewardClub(double id) const
{
    return firstIn(_clubs, [&](const RewardClubData& club) { return club.id == id; });
}

bool RewardClubPm::hasPopupsOnAppLogin() const
{
    return bool(firstIn(_clubs, [](const RewardClubData& club) { return club.coins > 0; }));
}

void RewardClubPm::addOrUpdateRewardClub(double rewardClubId, int daysLeft)
{
    // A club that is already held only gets its new days, and the early return skips the signal: a
    // second call for club 7 adds no entry and dispatches nothing.
    if (auto held = getRewardClub(rewardClubId)) {
        held->daysLeft = daysLeft;
        return;
    }
    auto club = make<RewardClubData>();
    club->id = rewardClubId;
    club->daysLeft = daysLeft;
    // The list is null if the login had no reward club part, so the first club joined after that
    // has to create it.
    if (!_clubs)
        _clubs = make<List<Ref<RewardClubData>>>();
    _clubs->push(club);
    _changed->dispatch();
}

void RewardClubPm::claimCoins(double rewardClubId, Function<void()> onPaid, Function<void()> onFailure)
{
    auto call =
        make<OrvixRPC>("rewardClubFacade", "claimCoins", make<ClaimRewardClubCoinsRequest>(rewardClubId), onPaid);
    alsoOnFailure(call, onFailure)->call();
}
