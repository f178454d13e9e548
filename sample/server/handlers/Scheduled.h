#pragma once

#include "sample/server/Game.h"

namespace sample {

// Returns content that the client loads and shows at a certain place, such as a popup or a button. `package` is the
// path of its package below "gpu/core/", without ".starpak".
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

// Returns a segmentation. With it, the client knows that a piece of content sells these offers.
inline Json selling(Json ids)
{
    return wire("8hex", {{"matchingProperties", Json::array()}, {"productOfferIds", ids}});
}

// Adds an entry to a feature bar, the area for small buttons in a corner of the screen. Its clip is "FeatureBarEntry"
// in this package. `screens` is "Lobby", "Room" or "Both".
inline void addSign(
    Json& login, int id, const std::string& package, const char* screens, const char* corner = "TOP_RIGHT")
{
    Json sign = scheduled("oW81", id, "FeatureBarEntry", package, {{"applicationGameViewContext", screens}});
    login["featureBars"].push_back(wire("wQ2z", {{"featureBarLocation", corner}, {"entries", Json::array({sign})}}));
}

} // namespace sample
