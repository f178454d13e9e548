/*
 * Picks script packages out of a list by level or id, and gathers the addresses of one package.
 */
#include "data/app/ScriptPak.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/ListSearch.h"

Ref<List<Ref<ScriptPak>>> ScriptPak::filterByLevel(Ref<List<Ref<ScriptPak>>> paks, Ref<ScriptPakLevel> level)
{
    // A package without a level never matches, even if the level asked for is null.
    return allIn(paks, [&](const ScriptPak& pak) { return pak.level && pak.level == level; });
}

Ref<ScriptPak> ScriptPak::findById(Ref<List<Ref<ScriptPak>>> paks, double id)
{
    return firstIn(paks, [&](const ScriptPak& pak) { return pak.id == id; });
}

Ref<List<Text>> ScriptPak::getUrls() const
{
    auto urls = make<List<Text>>();
    for (auto& url : {pakUrl, pakUrl1, pakUrl2})
        if (isNotBlank(url))
            urls->push(url);
    return urls;
}
