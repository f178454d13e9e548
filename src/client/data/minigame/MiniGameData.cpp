/*
 * Holds what received mini-games share: the parsing, the list helper for packages, and two getters
 * that throw unless a derived class overrides them.
 */
#include "data/minigame/MiniGameData.h"

#include "com/kelvark/CoreUtils.h"
#include "starpak/definition/starscript/SharedMap.h"

MiniGameData::MiniGameData() : runtimeHints(make<HashMap>()) {}

Ref<List<Text>> MiniGameData::pakUrls() { throw Error("Abstract method: pakUrls of " + classOf().simpleName()); }

double MiniGameData::winAmount() { throw Error("Abstract method: winAmount of " + classOf().simpleName()); }

Ref<OrvixRPCObject> MiniGameData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // These two fields don't come from the JSON, so they start afresh each time an object is
    // parsed.
    source = "";
    runtimeHints = make<HashMap>();
    SharedMap::invoke(
        "Challenge.parseChallengeDataList", arrayOf(jsonObject, "challengeDataList", Ref(this), "challengeDataList"));
    return this;
}

Ref<List<Text>> MiniGameData::onlyPak(Text pakUrl)
{
    auto urls = make<List<Text>>();
    // A blank URL gives an empty list, not null.
    if (isNotBlank(pakUrl))
        urls->push(pakUrl);
    return urls;
}
