#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A day in the row of days on which the player has come.
class DailyBonusDay : public BaseOrvixRPCObject {
    CLASS()
public:
    // From 1.
    RECEIVED int dayNumber = 0;
    RECEIVED double amount = 0;
};

// The login brings it when today's bonus has not been claimed.
class DailyBonusLogin : public BaseOrvixRPCObject {
    CLASS()
public:
    // Of the popup, and of what that uses besides.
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
    // Today's.
    RECEIVED int dayNumber = 0;
    // What the server has paid, with the share of the player's VIP level.
    RECEIVED double totalAmount = 0;
};
