#include "ui/rooms/load/PakRemoteAsset.h"

#include "gpu/AvailabilityLevel.h"

RemoteAsset::RemoteAsset(Text url, Value subclassToken, Value extraData)
    : url(std::move(url)), extraData(std::move(extraData))
{
    if (subclassToken.isNull())
        throw Error("Abstract Class, use one of its sub-classes");
}

void RemoteAsset::onAssetLoaded()
{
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
    for (auto* signal : {&assetLoaded, &assetFailed})
        if (auto left = std::exchange(*signal, nullptr))
            left->removeAll();
    extraData = nullptr;
    url = nullptr;
}

PakRemoteAsset::PakRemoteAsset(Text url, Function<void()> onLoaded, Value extraData)
    : RemoteAsset(std::move(url), true, std::move(extraData)), _availabilityLevel(AvailabilityLevel::GPU)
{
    if (onLoaded)
        assetLoaded->addOnce(onLoaded);
}

Ref<PakRemoteAsset> PakRemoteAsset::noGpuUpload() { return availability(AvailabilityLevel::RAM); }
Ref<PakRemoteAsset> PakRemoteAsset::downloadToDisk() { return availability(AvailabilityLevel::Disk); }

Ref<PakRemoteAsset> PakRemoteAsset::availability(Ref<AvailabilityLevel> level)
{
    _availabilityLevel = std::move(level);
    return this;
}
