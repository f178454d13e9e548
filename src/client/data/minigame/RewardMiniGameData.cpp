/*
 * Adds the reward behaviour that goes beyond returning a received field: whole amounts for
 * currency awards, the package of a popup, and free spins whose values a hook can replace. The
 * free spins getters ask their hook at each call, so a result may change between calls.
 */
#include "data/minigame/RewardMiniGameData.h"

#include "common/utils/AspectHooks.h"
#include "data/dynamiccontent/DynamicAsset.h"

Ref<OrvixRPCObject> CurrencyAwardMiniGameData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    MiniGameData::fromJSONObject(jsonObject);
    // Cuts off the fraction, so 99.9 becomes 99. This has to follow the base parsing, which fills
    // these fields.
    for (double* amount : {&awardedAmount, &actualAwardedAmount, &newBalance})
        *amount = std::trunc(*amount);
    return this;
}

Ref<List<Text>> PopupMiniGameData::pakUrls() { return onlyPak(dynamicAsset ? dynamicAsset->url : nullptr); }

template <aspects::Name name, class T> static T unlessReplaced(FreeSpinsMiniGameData* data, T value)
{
    // The passed value is the fallback for a hook that returns nothing.
    return notifyAspect<name, T>(data).value_or(value);
}

Text FreeSpinsMiniGameData::pakUrl() { return unlessReplaced<"FreeSpinsMiniGameData.pakUrl">(this, _pakUrl); }
double FreeSpinsMiniGameData::roomId() { return unlessReplaced<"FreeSpinsMiniGameData.roomId">(this, _roomId); }
int FreeSpinsMiniGameData::quantity() { return unlessReplaced<"FreeSpinsMiniGameData.quantity">(this, _quantity); }

double FreeSpinsMiniGameData::betInCoins()
{
    return unlessReplaced<"FreeSpinsMiniGameData.betInCoins">(this, _betInCoins);
}

Text FreeSpinsMiniGameData::info() { return unlessReplaced<"FreeSpinsMiniGameData.info">(this, _info); }
double FreeSpinsMiniGameData::winAmount() { return unlessReplaced<"FreeSpinsMiniGameData.winAmount">(this, 0.); }

Ref<List<Text>> FreeSpinsMiniGameData::pakUrls()
{
    // The fallback reads the received field, not pakUrl(), so a hook that replaces only pakUrl
    // doesn't affect this list.
    return unlessReplaced<"FreeSpinsMiniGameData.pakUrls">(this, onlyPak(_pakUrl));
}

Ref<OrvixRPCObject> FreeSpinsMiniGameData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // An object from the hook replaces the whole parsing: the base version doesn't run, and the
    // caller gets that object.
    if (auto replaced = notifyAspect<"FreeSpinsMiniGameData.fromJSONObject", Ref<OrvixRPCObject>>(this))
        return *replaced;
    return MiniGameData::fromJSONObject(jsonObject);
}
