#include "data/app/ScriptPak.h"

#include "com/kelvark/CoreUtils.h"

Ref<List<Text>> ScriptPak::getUrls() const
{
    auto urls = make<List<Text>>();
    for (auto& url : {pakUrl, pakUrl1, pakUrl2})
        if (isNotBlank(url))
            urls->push(url);
    return urls;
}
