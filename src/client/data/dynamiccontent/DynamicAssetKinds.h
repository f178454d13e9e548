#pragma once

#include "data/dynamiccontent/DynamicAsset.h"
#include "ui/featurebar/IFeatureBarEntry.h"

class FeaturedBadgeType;
class InterstitialPlacement;
class LobbyType;

// A sale that appears in the top bar from time to time while the player is in a room.
class TopBarSaleDynamicAsset : public DynamicAsset {
    CLASS()
public:
    RECEIVED int firstDisplayMinTimeInSecs = 0;
    RECEIVED int firstDisplayMaxTimeInSecs = 0;
    RECEIVED int displayMinFrequencyInSecs = 0;
    RECEIVED int displayMaxFrequencyInSecs = 0;
    RECEIVED int displayDurationInSecs = 0;
    // The least time between two appearances of the sale, even across rooms and restarts. 0 means that there is no
    // limit.
    RECEIVED int minDurationBetweenDisplaysInSecs = 0;
};

// A banner between the rooms of a lobby list.
class FeaturedBannerDynamicAsset : public DynamicAsset {
    CLASS()
public:
    RECEIVED Ref<LobbyType> lobbyListType;
    RECEIVED Ref<FeaturedBadgeType> featuredBadgeType;
    RECEIVED int listPageNumber = 0;
    RECEIVED int listPageEntryIndex = 0;
    RECEIVED int minimumVipLevelNumber = 0;
    RECEIVED int minimumXpLevelNumber = 0;
};

// The events after which a full-screen advert may appear.
class InterstitialEvent : public Enum {
    CLASS()
public:
    static Constant<InterstitialEvent> LoginToApp, LoginToRoom, BackToLobby, CollectPeriodicBonus;
    static Ref<InterstitialEvent> fromString(Text name);

    PROPERTY Ref<InterstitialPlacement> supersonicPlacement() const;
};

class InterstitialDynamicAsset : public DynamicAsset {
    CLASS()
public:
    Ref<InterstitialEvent> event;

protected:
    void readConstants(Ref<JSONObject> jsonObject) override;
};

class HappyHourDynamicAsset : public DynamicAsset {
    CLASS()
public:
    RECEIVED_AS("durationInSecs") int durationInSeconds = 0;
    // How long after its end the happy hour starts again; 0 if it never does, and -1 if it does at the next login.
    RECEIVED int renewalInMinutes = 0;
    RECEIVED bool resetHappyHourDataOnEveryLogin = false;
    RECEIVED Ref<FeatureBarLocation> featureBarLocation;
    RECEIVED Ref<ApplicationGameViewContext> applicationGameViewContext;
};

// The shop popup. Each of its two tabs has its own offers.
class ShopPopupDynamicAsset : public DynamicAsset {
    CLASS()
public:
    RECEIVED Ref<MatchingSegmentation> tab1Segmentation;
    RECEIVED Ref<MatchingSegmentation> tab2Segmentation;

    Ref<DynamicAssetDecorator> decorate(Ref<RaraClip> clip) override;
    Ref<List<double>> getAllProductOfferIds() const override;
};

// A popup that opens when the player doesn't have enough of a currency.
class InsufficientFundsDynamicAsset : public DynamicAsset {
    CLASS()
public:
    RECEIVED Text currencyProgramName;
};

class LobbyControlPanelButtonDynamicAsset : public DynamicAsset {
    CLASS()
public:
    RECEIVED Text buttonType;
    RECEIVED double stickerAlbumId = 0;
    RECEIVED double prizeQuestId = 0;
    RECEIVED Text clubId;
    RECEIVED Text hint;
};

// An entry that the server has added to a feature bar, which is a group of buttons in a corner of the screen.
class FeatureBarEntryDynamicAsset : public DynamicAsset, public virtual IFeatureBarEntry {
    CLASS()
public:
    RECEIVED int mandatoryOrdering = 0;
    RECEIVED bool roomPakLazyLoading = false;

    PROPERTY Ref<FeatureBarLocation> featureBarLocation() override { return nullptr; }
    PROPERTY Ref<ApplicationGameViewContext> applicationGameViewContext() override { return _context; }
    double entryPriority() override { return priority; }
    PROPERTY int ordering() override { return mandatoryOrdering; }
    bool canCreateView() override { return url && isPakMediaLoaded(); }
    Ref<RaraClip> getOrCreateView() override { return createRaraClip("FeatureBarEntry"); }
    PROPERTY Text pakUrl() override { return url; }
    PROPERTY Text viewId() override { return ""; }

private:
    RECEIVED_AS("applicationGameViewContext") Ref<ApplicationGameViewContext> _context;
};
