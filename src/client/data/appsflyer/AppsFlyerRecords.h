#pragma once

#include "data/user/Economy.h"

// What is known of how the player came to install the game, as the advertiser tells it; or why nothing is.
class AppsFlyerConversationData : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit AppsFlyerConversationData(bool success = false, Text data = nullptr) : success(success), data(data) {}

    // The room that the advert promised, as "#roomid=12#" or "#roomname=Fish#"; -1 and null without one.
    virtual double getRoomIdFromData();
    virtual Text getRoomNameFromData();

    SENT bool success;
    SENT Text data;
};

// How the server starts a player who came by that advert. What is below 0, or not sent, stays as it is.
class AppsFlyerPlayerData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double balance = NaN, xpScore = NaN, vipScore = NaN;
    RECEIVED Ref<Economy> economy;
    RECEIVED double tutorialRoomId = 0;
};
