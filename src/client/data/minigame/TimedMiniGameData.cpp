/*
 * Turns the received data of the tapping games into what they play with: amounts for prizes, a
 * shuffled list of flying prizes, and weighted points for the clicker. The prize list is built at
 * its first use, the weights during parsing.
 */
#include "data/minigame/TimedMiniGameData.h"

#include "common/utils/CollectionUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/WeightList.h"
#include "data/user/SignedInUser.h"

double FlyingPrizesPrize::computeAmount(double gameBet) const
{
    // A multiplier of 5 at a bet of 200 gives 1000. The bet doesn't matter for the other types,
    // and an unknown type gives 0.
    if (isMultiplier())
        return gameBet * prizeValue;
    if (prizeType == "Coins")
        return coinsForDollars(prizeValue);
    return isEnergy() ? prizeValue : 0;
}

Ref<List<Ref<FlyingPrizesPrize>>> FlyingPrizesMiniGameData::prizes()
{
    // The list is kept, since another shuffle would change the order. A kind with a count of 3 is
    // in it three times, as the same object.
    if (!_flyingPrizes) {
        _flyingPrizes = make<List<Ref<FlyingPrizesPrize>>>();
        for (auto& kind : presentIn(_kinds))
            for (int i = 0; i < kind->count; ++i)
                _flyingPrizes->push(kind);
        CollectionUtils::shuffleVector(_flyingPrizes);
    }
    return _flyingPrizes;
}

Ref<FlyingPrizesPrize> FlyingPrizesMiniGameData::getPrizeByName(Text name) const
{
    return firstIn(_kinds, [&](auto& kind) { return kind.programName == name; });
}

static Ref<WeightList> weightsOf(const Ref<List<int>>& pairs)
{
    auto weights = make<WeightList>();
    // A last value without a weight is ignored, as are pairs with a number below 1: 10, 3, 50, 0,
    // 20 leaves only 10 with weight 3.
    for (int i = 0; pairs && i + 1 < pairs->size(); i += 2)
        if (int value = pairs[i], weight = pairs[i + 1]; value > 0 && weight > 0)
            weights->addItem(make<WeightListValue>(value, weight));
    return weights->list()->isEmpty() ? nullptr : weights;
}

Ref<OrvixRPCObject> ClickerMiniGameData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    MiniGameData::fromJSONObject(jsonObject);
    playerPointsPerClick = weightsOf(_tapWeights);
    timedHitPointsPerHit = weightsOf(_timedHitWeights);
    return this;
}
