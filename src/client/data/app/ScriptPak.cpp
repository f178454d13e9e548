#include "data/app/ScriptPak.h"

#include "com/kelvark/CoreUtils.h"

Ref<List<Ref<ScriptPak>>> ScriptPak::filterByLevel(Ref<List<Ref<ScriptPak>>> paks, Ref<ScriptPakLevel> level)
{
    auto ofLevel = make<List<Ref<ScriptPak>>>();
    if (paks)
        for (auto pak : paks)
            if (pak->level == level)
                ofLevel->push(pak);
    return ofLevel;
}

Ref<List<Text>> ScriptPak::getUrls() const
{
    auto urls = make<List<Text>>();
    for (auto& url : {pakUrl, pakUrl1, pakUrl2})
        if (isNotBlank(url))
            urls->push(url);
    return urls;
}
