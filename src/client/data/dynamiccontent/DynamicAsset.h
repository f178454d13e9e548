#pragma once

#include "common/utils/HashMap.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class DynamicAssetDecorator;
class DynamicAssetType;
class PurchaseSession;
class RaraClip;
class RaraPak;

// What a piece of content sells, and why the server chose it for this player.
class MatchingSegmentation : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Text>> matchingProperties;
    // In the order in which they are shown.
    RECEIVED Ref<List<double>> productOfferIds;
    // Whether the offers of a shop's tabs were appended to them.
    bool unifiedTabOffers = false;
};

// Content that the server schedules, with a package of its own. One that names a type or an event which this version
// doesn't know is left out of the answer that carries it.
class DynamicAsset : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    // By which the program and its art know it.
    RECEIVED Text programName;
    Ref<DynamicAssetType> assetType;
    // The higher comes first.
    RECEIVED double priority = 0;
    RECEIVED double startsOn = 0;
    RECEIVED double endsOn = 0;
    // Of the package, which is registered under it.
    RECEIVED Text url;
    // Where it belongs or leads to; 0 for nowhere.
    RECEIVED double roomId = 0;
    RECEIVED double tournamentDefinitionId = 0;
    RECEIVED double aceTournamentDefinitionId = 0;
    RECEIVED double matchDefinitionId = 0;
    // Of the buttons "webLink_0", "webLink_1" ...
    RECEIVED Ref<List<Text>> linkUrls;
    RECEIVED Text extraData = "";
    RECEIVED bool landscapeSupported = false;
    RECEIVED bool portraitSupported = false;
    RECEIVED Ref<MatchingSegmentation> matchingSegmentation;
    // Of the buttons "popupButton0" ... and the clips "scheduledBonus0" ...
    RECEIVED Ref<List<double>> popupIds;
    RECEIVED Ref<List<double>> scheduledBonusDefinitionIds;
    RECEIVED Text assetLocation;
    // To which its clip counts down: its end, unless a feature sets another.
    double expirationDate = 0;

    PROPERTY bool hasRoom() const { return roomId != 0; }
    PROPERTY bool hasTournamentDefinition() const { return tournamentDefinitionId != 0; }
    PROPERTY bool hasMatchDefinition() const { return matchDefinitionId != 0; }
    // Whether it suits the way the device is held.
    bool isApplicable() const;
    virtual Ref<List<double>> getAllProductOfferIds() const;
    Ref<PurchaseSession> createPurchaseSession() const;

    // ---- Its package ----
    PROPERTY Ref<List<Text>> pakNames() const { return make<List<Text>>(std::initializer_list<Text>{url}); }
    // With those of the benefits of its offers.
    PROPERTY Ref<List<Text>> pakNamesForPreload() const;
    // Null when it is not loaded.
    PROPERTY Ref<RaraPak> raraPak() const;
    PROPERTY bool isPakMediaLoaded() const;
    // These two need the package.
    bool hasRaraClip(Text linkageName) const;
    virtual Ref<RaraClip> createRaraClip(Text linkageName);
    virtual Ref<DynamicAssetDecorator> decorate(Ref<RaraClip> clip);

    // Packages of such content that exist in compressed textures; a restart forgets them.
    static void addKnownDynamicContentCtexUrl(Text url) { knownDynamicContentCtexUrls()->push(url); }
    static bool isKnownDynamicContentCtexUrl(Text url) { return knownDynamicContentCtexUrls()->contains(url); }
    PROPERTY static Ref<List<Text>> knownDynamicContentCtexUrls();

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

protected:
    // Reads the constants that must be known ones; raises an error for any other name.
    virtual void readConstants(Ref<JSONObject> jsonObject);
    static void addOfferIds(Ref<List<double>> ids, Ref<MatchingSegmentation> segmentation);

private:
    Ref<RaraPak> loadedPak() const;

    static inline Ref<List<Text>> _ctexUrls;
};

// Takes the place of a package that the program has built in.
class StaticAssetOverrideDynamicAsset : public DynamicAsset {
    CLASS()
public:
    // With "${brand_or_core}" in it.
    RECEIVED Text overriddenStaticAssetUrl;
};
