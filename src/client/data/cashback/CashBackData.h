#pragma once

#include "data/minigame/MiniGameData.h"

class ApplicationGameViewContext;
class FeatureBarLocation;

// The offer of a cash back, which collects a prize while the player spins. The player can activate it until the offer
// ends.
class CashBackDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED bool enabled = false;
    RECEIVED Text viewPakUrl;
    // The name of the part of the top bar that shows the cash back. It is not used if a feature bar (a group of buttons
    // in a corner of the screen) shows it.
    RECEIVED Text viewHolderName;
    RECEIVED double startTime = 0;
    RECEIVED double endTime = 0;
    // The offer that appears while no cash back is active.
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED Ref<FeatureBarLocation> featureBarLocation;
    RECEIVED Ref<ApplicationGameViewContext> applicationGameViewContext;
    RECEIVED double priority = 0;

    bool isActive();

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// A cash back that the player has activated. It collects a prize until it expires, even if the period ends before.
class CashBackData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<CashBackDefinition> cashBackDefinition;
    RECEIVED double expirationTime = 0;
    RECEIVED double currentPrize = 0;

    bool isActive() const;
};

class AppLoginCashBack : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<CashBackDefinition>>> cashBackDefinitions;
    RECEIVED Ref<List<Ref<CashBackData>>> activeCashBacks;
};

class CashBackMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Ref<CashBackData> activeCashBack;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};
