#pragma once

#include "data/minigame/MiniGameData.h"

class ApplicationGameViewContext;
class FeatureBarLocation;

// A period in which the player can have cash back activated. Times follow a tester's other date.
class CashBackDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED bool enabled = false;
    RECEIVED Text viewPakUrl;
    // The part of the top bar that takes its view, unless that stands in a feature bar.
    RECEIVED Text viewHolderName;
    RECEIVED double startTime = 0;
    RECEIVED double endTime = 0;
    // The offer that is shown while nothing is activated.
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED Ref<FeatureBarLocation> featureBarLocation;
    RECEIVED Ref<ApplicationGameViewContext> applicationGameViewContext;
    RECEIVED double priority = 0;

    bool isActive();

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// An activation: it gathers a prize until it expires, also beyond the end of its period.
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
