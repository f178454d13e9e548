#pragma once

#include "data/app/CommandRequestMessage.h"

// Asks to log the player in. Values that are not known stay null.
class ApplicationLoginRequest : public CommandRequestMessage {
    CLASS()
public:
    // The user name that a tester has entered.
    SENT Text userName;
    SENT Text promotionCode;
    // The marketing message that led the player to the game.
    SENT Text campaignMessageId;
    // The device's time zone, in minutes east of Greenwich.
    SENT int timezoneOffset = 0;
};

// The login request of the app, with data about the device.
class MobileApplicationLoginRequest : public ApplicationLoginRequest {
    CLASS()
public:
    SENT Text brandName;
    // The ids of the installation and of the device.
    SENT Text deviceUuid, deviceNativeId;
    SENT Text clientVersion;
    // The device's capabilities, as the platform reports them.
    SENT Text capabilities;
    SENT Text platform;
    // The kind of device: "phone", "tablet" or "pc".
    SENT Text deviceType;
    SENT Text os, model;
    SENT Text appsFlyerUID, advertisingId;
    // The player who has invited this one; NaN if there is none.
    SENT double inviterId = NaN;
};
