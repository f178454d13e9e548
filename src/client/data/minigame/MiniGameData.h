#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class DynamicAsset;
class IWaitingMessage;
class ProductOffer;
class RaraClip;

// How a mini-game is shown: not at all, as a popup, as a popup inside a clip on the stage, or on that clip itself.
class FeatureViewType : public Enum {
    CLASS()
public:
    static Constant<FeatureViewType> NoArt, PakPopup, OnStageHolder, OnStageView;
    static Ref<FeatureViewType> from(Text name) { return constantNamed<FeatureViewType>(name); }
};

// A little game that the server has granted and decided, with what the player wins in it. Each kind extends it.
class MiniGameData : public BaseOrvixRPCObject {
    CLASS(scriptable)
public:
    MiniGameData();

    RECEIVED double id = 0;
    // Of the game's variant; its art has a frame of that name.
    RECEIVED Text programName;
    // What stands for the game in the popup after a purchase, unless it shall be a surprise.
    RECEIVED Text benefitPakUrl;
    RECEIVED bool silentSurprise = false;
    RECEIVED Text miniGameType;
    RECEIVED Ref<FeatureViewType> featureViewType;
    RECEIVED Text onStageViewId;
    RECEIVED Text loadingMessageId;
    RECEIVED_AS("postMiniGameDynamicAsset") Ref<DynamicAsset> postMiniGamePopup;
    // They join the shop when the game starts.
    RECEIVED Ref<List<Ref<ProductOffer>>> postMiniGameProductOffers;

    // Who asked for the game.
    Text source = "";
    Ref<HashMap> runtimeHints;
    Ref<IWaitingMessage> popupWaitingMessage;

    // The packages that it needs; the first has its main symbol. Each kind answers these two.
    PROPERTY virtual Ref<List<Text>> pakUrls();
    PROPERTY virtual double winAmount();
    // Dresses the clip that stands for the game after a purchase.
    virtual void configureBenefitRaraClip(Ref<RaraClip>) {}

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

protected:
    // The packages of a kind that has one at most.
    static Ref<List<Text>> onlyPak(Text pakUrl);
};

// Stands for the absence of a game.
class EmptyMiniGameData : public MiniGameData {
    CLASS()
public:
    Ref<List<Text>> pakUrls() override { return make<List<Text>>(); }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override
    {
        MiniGameData::fromJSONObject(jsonObject);
        silentSurprise = true;
        return this;
    }
};

// A follow-up game that was won, and has to be claimed before it can be played.
class MiniGameSessionData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text sessionId;
    RECEIVED Text pakUrl;
};

class MiniGameSessionClaimRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit MiniGameSessionClaimRequest(Text sessionId = nullptr) : sessionId(std::move(sessionId)) {}

    SENT Text sessionId;
};

class MiniGameSessionClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<MiniGameData> miniGameData;
    RECEIVED bool success = false;
};
