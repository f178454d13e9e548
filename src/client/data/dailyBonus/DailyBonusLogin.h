#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The bonus for one day in a series of days on which the player opens the game.
class DailyBonusDay : public BaseOrvixRPCObject {
    CLASS()
public:
    // The number of the day in the series, starting at 1.
    RECEIVED int dayNumber = 0;
    RECEIVED double amount = 0;
};

// The packages for the popup with the daily bonus. The login response contains this object only if the player has not
// claimed today's bonus yet.
class DailyBonusLogin : public BaseOrvixRPCObject {
    CLASS()
public:
    // The package of the popup, and other packages that the popup needs.
    RECEIVED Text pakUrl;
    RECEIVED Ref<List<Text>> extraPakUrls;

    Ref<List<Text>> getAllPakUrls() const
    {
        auto urls = extraPakUrls ? extraPakUrls->copy() : make<List<Text>>();
        if (pakUrl)
            urls->insert(0, pakUrl);
        return urls;
    }
};

class DailyBonusClaimRequest : public BaseOrvixRPCObject {
    CLASS()
};

class DailyBonusClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Ref<List<Ref<DailyBonusDay>>> days;
    // The number of today's bonus in the series of days.
    RECEIVED int dayNumber = 0;
    // The amount that the player has received, including the extra for the VIP level.
    RECEIVED double totalAmount = 0;
};
