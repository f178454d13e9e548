#pragma once

#include "common/utils/HashMap.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class DynamicAssetDecorator;
class DynamicAssetType;
class PurchaseSession;
class RaraClip;
class RaraPak;

// The offers of a dynamic asset and the reasons why the server has chosen it for this player.
class MatchingSegmentation : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Text>> matchingProperties;
    // The ids of the offers, in the order in which the player sees them.
    RECEIVED Ref<List<double>> productOfferIds;
    // Whether the offers of the shop's tabs were already added to `productOfferIds`.
    bool unifiedTabOffers = false;
};

// Content that the server adds to the game for a certain time, with its own package. If its type or event is unknown to
// this version of the application, it is left out of the response.
class DynamicAsset : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    // The name that the code and the artwork use.
    RECEIVED Text programName;
    Ref<DynamicAssetType> assetType;
    // Assets with a higher priority come first.
    RECEIVED double priority = 0;
    RECEIVED double startsOn = 0;
    RECEIVED double endsOn = 0;
    // The address of the package. RaraPakLibrary knows the package under the same name.
    RECEIVED Text url;
    // The room, tournament or match to which the asset belongs or leads; 0 if there is none.
    RECEIVED double roomId = 0;
    RECEIVED double tournamentDefinitionId = 0;
    RECEIVED double aceTournamentDefinitionId = 0;
    RECEIVED double matchDefinitionId = 0;
    // The addresses that the buttons "webLink_0", "webLink_1" and so on open.
    RECEIVED Ref<List<Text>> linkUrls;
    RECEIVED Text extraData = "";
    RECEIVED bool landscapeSupported = false;
    RECEIVED bool portraitSupported = false;
    RECEIVED Ref<MatchingSegmentation> matchingSegmentation;
    // The popups that the buttons "popupButton0" and so on open, and the bonuses in the clips "scheduledBonus0" and so
    // on.
    RECEIVED Ref<List<double>> popupIds;
    RECEIVED Ref<List<double>> scheduledBonusDefinitionIds;
    RECEIVED Text assetLocation;
    // The time at which the countdown in the clip ends. It is the same as `endsOn` unless a feature changes it.
    double expirationDate = 0;

    PROPERTY bool hasRoom() const { return roomId != 0; }
    PROPERTY bool hasTournamentDefinition() const { return tournamentDefinitionId != 0; }
    PROPERTY bool hasMatchDefinition() const { return matchDefinitionId != 0; }
    // Whether the asset supports the current orientation of the device.
    bool isApplicable() const;
    virtual Ref<List<double>> getAllProductOfferIds() const;
    Ref<PurchaseSession> createPurchaseSession() const;

    // ---- Package ----
    PROPERTY Ref<List<Text>> pakNames() const { return make<List<Text>>(std::initializer_list<Text>{url}); }
    // The packages to load before the asset is shown, including those that the offers need.
    PROPERTY Ref<List<Text>> pakNamesForPreload() const;
    // The asset's package. Null if it is not loaded.
    PROPERTY Ref<RaraPak> raraPak() const;
    PROPERTY bool isPakMediaLoaded() const;
    // hasRaraClip() and createRaraClip() look for a clip in the asset's package. They throw an error if the package is
    // not loaded.
    bool hasRaraClip(Text linkageName) const;
    virtual Ref<RaraClip> createRaraClip(Text linkageName);
    virtual Ref<DynamicAssetDecorator> decorate(Ref<RaraClip> clip);

    // The packages of dynamic assets that are also available with compressed textures. A restart clears this list.
    static void addKnownDynamicContentCtexUrl(Text url) { knownDynamicContentCtexUrls()->push(url); }
    static bool isKnownDynamicContentCtexUrl(Text url) { return knownDynamicContentCtexUrls()->contains(url); }
    PROPERTY static Ref<List<Text>> knownDynamicContentCtexUrls();

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

protected:
    // Reads the asset's enum values, such as its type, from JSON. Throws an error if one of them is unknown.
    virtual void readConstants(Ref<JSONObject> jsonObject);
    static void addOfferIds(Ref<List<double>> ids, Ref<MatchingSegmentation> segmentation);

private:
    Ref<RaraPak> loadedPak() const;

    static inline Ref<List<Text>> _ctexUrls;
};

// A dynamic asset whose package replaces one of the application's own packages.
class StaticAssetOverrideDynamicAsset : public DynamicAsset {
    CLASS()
public:
    // The address of the replaced package. It contains "${brand_or_core}", which stands for the folder of the edition
    // or the one that all editions share.
    RECEIVED Text overriddenStaticAssetUrl;
};
