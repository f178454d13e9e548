#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Where a video that pays a reward is offered. A rule for "AllPlacements" counts those of all places together.
class RewardedVideoPlacement : public Enum {
    CLASS()
public:
    static Constant<RewardedVideoPlacement> PeriodicBonus, InsufficientFundsPopup, ApplicationPopup, Default,
        AllPlacements;
    static Ref<RewardedVideoPlacement> from(Text name) { return constantNamed<RewardedVideoPlacement>(name); }
    // By the type of the content that offers the video.
    static Ref<RewardedVideoPlacement> fromDynamicAssetType(Text typeName)
    {
        for (auto& place : {PeriodicBonus, InsufficientFundsPopup, ApplicationPopup})
            if (place->name() == typeName)
                return place;
        return Default;
    }
};

// How often a place may offer one. 0 is no limit.
class RewardedVideoDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Ref<RewardedVideoPlacement> placement;
    RECEIVED int maxImpressionsPerTimePeriod = 0;
    RECEIVED double timePeriodInMins = 0;
    // The least time between two.
    RECEIVED double maxDisplayFrequencyInMins = 0;
};

// One that the player has watched, as the device remembers it.
class RewardedVideoAppearance : public Object {
    CLASS()
public:
    RewardedVideoAppearance(double time, Ref<RewardedVideoPlacement> placement) : time(time), placement(placement) {}

    // An unknown place is an error.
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
