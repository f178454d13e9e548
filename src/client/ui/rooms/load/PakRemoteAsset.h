#pragma once

#include "ui/rooms/load/RemoteAsset.h"

class AvailabilityLevel;

// A package that a room needs. By default, it is loaded and uploaded to the GPU. noGpuUpload() and downloadToDisk()
// limit this. Use asOptional() for the package of an event.
//
//     assets->push(make<PakRemoteAsset>(getPakWithPath("popups"))->noGpuUpload());
class PakRemoteAsset : public RemoteAsset {
    CLASS()
public:
    explicit PakRemoteAsset(Text url, Function<void()> onLoaded = nullptr, Value extraData = nullptr);

    Ref<PakRemoteAsset> noGpuUpload();
    Ref<PakRemoteAsset> downloadToDisk();
    Ref<PakRemoteAsset> availability(Ref<AvailabilityLevel> level);
    Ref<PakRemoteAsset> asOptional();
    PROPERTY Ref<AvailabilityLevel> availabilityLevel() const { return _availabilityLevel; }

private:
    Ref<AvailabilityLevel> _availabilityLevel;
};
