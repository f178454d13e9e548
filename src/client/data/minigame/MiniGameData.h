#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class DynamicAsset;
class IWaitingMessage;
class ProductOffer;
class RaraClip;

// Where a mini-game appears: nowhere, in a popup, in a popup within a clip on the stage, or in that clip itself.
class FeatureViewType : public Enum {
    CLASS()
public:
    static Constant<FeatureViewType> NoArt, PakPopup, OnStageHolder, OnStageView;
    static Ref<FeatureViewType> from(Text name) { return constantNamed<FeatureViewType>(name); }
};

// A mini-game or reward that the player has received from the server, including its result. There is a derived class
// for each kind.
class MiniGameData : public BaseOrvixRPCObject {
    CLASS(scriptable)
public:
    MiniGameData();

    RECEIVED double id = 0;
    // The name of the game's variant, which is also the name of a frame in the artwork.
    RECEIVED Text programName;
    // The package of the clip that represents the game in the popup after a purchase. It is not used if the game is a
    // surprise.
    RECEIVED Text benefitPakUrl;
    RECEIVED bool silentSurprise = false;
    RECEIVED Text miniGameType;
    RECEIVED Ref<FeatureViewType> featureViewType;
    RECEIVED Text onStageViewId;
    RECEIVED Text loadingMessageId;
    RECEIVED_AS("postMiniGameDynamicAsset") Ref<DynamicAsset> postMiniGamePopup;
    // Offers that are added to the shop when the game starts.
    RECEIVED Ref<List<Ref<ProductOffer>>> postMiniGameProductOffers;

    // The part of the application that has started the game.
    Text source = "";
    Ref<HashMap> runtimeHints;
    Ref<IWaitingMessage> popupWaitingMessage;

    // These functions return the packages that the game needs, and the coins that the player wins. The first package
    // contains the game's main symbol. Derived classes must implement both functions.
    PROPERTY virtual Ref<List<Text>> pakUrls();
    PROPERTY virtual double winAmount();
    // Sets up the clip that represents the game in the popup after a purchase.
    virtual void configureBenefitRaraClip(Ref<RaraClip>) {}

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

protected:
    // Returns a list with this package, or an empty list if there is none.
    static Ref<List<Text>> onlyPak(Text pakUrl);
};

// Sent by the server in place of a mini-game if there is none.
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

// Another mini-game that the player has won. The client must claim it from the server before it can start.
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
