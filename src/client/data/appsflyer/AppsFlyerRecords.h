#pragma once

#include "data/user/Economy.h"

// AppsFlyer's answer to the question how the player came to install the game, or its error message.
class AppsFlyerConversationData : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit AppsFlyerConversationData(bool success = false, Text data = nullptr) : success(success), data(data) {}

    // These functions return the room that the advert has promised. The data contains it as "#roomid=12#" or
    // "#roomname=Fish#". If there is none, they return -1 and null.
    virtual double getRoomIdFromData();
    virtual Text getRoomNameFromData();

    SENT bool success;
    SENT Text data;
};

// What a player who came through an advert starts with. Values that are negative or missing change nothing.
class AppsFlyerPlayerData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double balance = NaN, xpScore = NaN, vipScore = NaN;
    RECEIVED Ref<Economy> economy;
    RECEIVED double tutorialRoomId = 0;
};
