/*
 * Describes a package to load. The modifiers change this object and return it, so calls can be
 * chained.
 */
#include "ui/rooms/load/PakRemoteAsset.h"

#include "gpu/AvailabilityLevel.h"

// The `true` is the token that the base class demands from its subclasses.
PakRemoteAsset::PakRemoteAsset(Text url, Function<void()> onLoaded, Value extraData)
    : RemoteAsset(std::move(url), true, std::move(extraData)), _availabilityLevel(AvailabilityLevel::GPU)
{
    // Added once, so a repeated dispatch doesn't call it again.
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

Ref<PakRemoteAsset> PakRemoteAsset::asOptional()
{
    isOptional = true;
    return this;
}
