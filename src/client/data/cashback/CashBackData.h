#pragma once

#include "data/minigame/MiniGameData.h"

class ApplicationGameViewContext;
class FeatureBarLocation;

// A period in which the player can activate a cash back. It also respects the time that a tester has set.
class CashBackDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED bool enabled = false;
    RECEIVED Text viewPakUrl;
    // The part of the top bar that contains the view. It is not used if the view is in a feature bar.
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
