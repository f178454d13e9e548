#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The places in the game that offer the player a video for a reward. "AllPlacements" stands for all of them together,
// so that their total number of videos can be limited.
class RewardedVideoPlacement : public Enum {
    CLASS()
public:
    static Constant<RewardedVideoPlacement> PeriodicBonus, InsufficientFundsPopup, ApplicationPopup, Default,
        AllPlacements;
    static Ref<RewardedVideoPlacement> from(Text name) { return constantNamed<RewardedVideoPlacement>(name); }
    // Returns the place that has the same name as this type of dynamic asset (content that the server adds to the
    // game), or "Default" if there is none.
    static Ref<RewardedVideoPlacement> fromDynamicAssetType(Text typeName)
    {
        for (auto& place : {PeriodicBonus, InsufficientFundsPopup, ApplicationPopup})
            if (place->name() == typeName)
                return place;
        return Default;
    }
};

// Limits how often one place in the game may offer a video. 0 means that there is no limit.
class RewardedVideoDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Ref<RewardedVideoPlacement> placement;
    RECEIVED int maxImpressionsPerTimePeriod = 0;
    RECEIVED double timePeriodInMins = 0;
    // The least time between two videos, in minutes.
    RECEIVED double maxDisplayFrequencyInMins = 0;
};

// A video that the player has watched, as it is stored on the device.
class RewardedVideoAppearance : public Object {
    CLASS()
public:
    RewardedVideoAppearance(double time, Ref<RewardedVideoPlacement> placement) : time(time), placement(placement) {}

    // Reads a stored video from JSON. Throws an error if the place is unknown.
    static Ref<RewardedVideoAppearance> fromJSONObject(Ref<JSONObject> json)
    {
        return make<RewardedVideoAppearance>(
            json->getNumber("time"), RewardedVideoPlacement::from(json->getString("placement")));
    }
    Ref<JSONObject> toJSONObject() const
    {
        auto json = make<JSONObject>();
        json->putNumber("time", time);
        json->putString("placement", placement ? placement->name() : Text());
        return json;
    }

    const double time;
    const Ref<RewardedVideoPlacement> placement;
};
