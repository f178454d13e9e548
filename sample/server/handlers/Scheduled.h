#pragma once

#include "sample/server/Game.h"

namespace sample {

// Scheduled content as the wire has it, for either way of holding the device. The package is named as below
// "gpu/core/", without its ending.
inline Json scheduled(const char* typeId, int id, const char* assetType, const std::string& package, Json fields = {})
{
    Json asset = wire(typeId,
        {{"id", id}, {"name", package}, {"programName", package}, {"assetType", assetType}, {"priority", 1},
            {"url", "gpu/core/" + package + ".starpak"}, {"landscapeSupported", true}, {"portraitSupported", true},
            {"matchingSegmentation",
                wire("8hex", {{"matchingProperties", Json::array()}, {"productOfferIds", Json::array()}})}});
    if (fields.is_object())
        asset.update(fields);
    return asset;
}

// The offers that a piece of content sells.
inline Json selling(Json ids)
{
    return wire("8hex", {{"matchingProperties", Json::array()}, {"productOfferIds", ids}});
}

// Adds to a login the clip "FeatureBarEntry" of that package, as a sign in a corner of the "Lobby", the "Room" or
// "Both".
inline void addSign(
    Json& login, int id, const std::string& package, const char* screens, const char* corner = "TOP_RIGHT")
{
    Json sign = scheduled("oW81", id, "FeatureBarEntry", package, {{"applicationGameViewContext", screens}});
    login["featureBars"].push_back(wire("wQ2z", {{"featureBarLocation", corner}, {"entries", Json::array({sign})}}));
}

} // namespace sample
