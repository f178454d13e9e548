/*
 * Holds a file's address and reports its result through two signals until it is destroyed.
 */
#include "ui/rooms/load/RemoteAsset.h"

RemoteAsset::RemoteAsset(Text url, Value subclassToken, Value extraData)
    : url(std::move(url)), extraData(std::move(extraData))
{
    if (subclassToken.isNull())
        throw Error("Abstract Class, use one of its sub-classes");
}

void RemoteAsset::onAssetLoaded()
{
    // Null after destroy(), so a late result is ignored.
    if (assetLoaded)
        assetLoaded->dispatch();
}

void RemoteAsset::onAssetFailed()
{
    if (assetFailed)
        assetFailed->dispatch();
}

void RemoteAsset::destroy()
{
    // The field is cleared before its listeners are removed.
    for (auto* signal : {&assetLoaded, &assetFailed})
        if (auto left = std::exchange(*signal, nullptr))
            left->removeAll();
    extraData = nullptr;
    url = nullptr;
}
