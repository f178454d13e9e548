#pragma once

#include "data/app/CommandRequestMessage.h"

// Asks to be let into the game. What isn't known is null.
class ApplicationLoginRequest : public CommandRequestMessage {
    CLASS()
public:
    // The one that a tester has typed.
    SENT Text userName;
    SENT Text promotionCode;
    // The message of the marketing that led the player here.
    SENT Text campaignMessageId;
    // In minutes; positive east of Greenwich.
    SENT int timezoneOffset = 0;
};

// That of the devices.
class MobileApplicationLoginRequest : public ApplicationLoginRequest {
    CLASS()
public:
    SENT Text brandName;
    // Of the installation, and of the device.
    SENT Text deviceUuid, deviceNativeId;
    SENT Text clientVersion;
    // What the platform tells of the device, as it does.
    SENT Text capabilities;
    SENT Text platform;
    // "phone", "tablet" or "pc".
    SENT Text deviceType;
    SENT Text os, model;
    SENT Text appsFlyerUID, advertisingId;
    // NaN for nobody.
    SENT double inviterId = NaN;
};
