#pragma once

#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "starpak/ui/RaraClip.h"

class ProductOfferView;
class ProductOffersViewHelper;
class SmartButton;
class TabbedPane;

// Sets up the buttons, labels and other parts of a dynamic asset's clip, which it finds by their names. Parts that the
// clip doesn't have are null.
class DynamicAssetDecorator : public Object {
    CLASS()
public:
    static constexpr const char* CLIENT_PROPERTY_NAME = "$DynamicAssetDecorator";

    // Creates the decorator for a clip, and stores it in a property of the clip.
    DynamicAssetDecorator(Ref<DynamicAsset> dynamicAsset, Ref<RaraClip> component);
    // Creates a decorator for the clip. Unlike DynamicAsset::decorate, this doesn't include the steps for special kinds
    // of assets.
    static Ref<DynamicAssetDecorator> decorateDynamicAssetRaraClip(Ref<DynamicAsset> dynamicAsset, Ref<RaraClip> clip);
    static Ref<DynamicAssetDecorator> fromClip(Ref<RaraClip> clip);

    void decorate();
    // These functions set up the parts whose names begin with the prefix.
    void initScrollPane(Text prefix = "");
    void initProductOffers(Ref<List<double>> productOfferIds, Text prefix = "");
    // Applies hints such as "Tab=coins", which opens that tab.
    void processHints(Text hints);
    // Enables or disables the buttons that open the shop, a popup, a room or a match.
    void changeResponsiveState(bool responsive);
    void destroy();

    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY Ref<DynamicAsset> dynamicAsset() const { return _dynamicAsset; }
    PROPERTY Ref<SmartButton> openShopButton() const { return _openShopButton; }
    PROPERTY Ref<SmartButton> tournamentsLobbyButton() const { return _tournamentsLobbyButton; }
    PROPERTY Ref<List<Ref<SmartButton>>> linkButtons() const { return _linkButtons; }
    PROPERTY Ref<RaraClip> nextButton() const { return _nextButton; }
    PROPERTY Ref<List<Ref<SmartButton>>> popupButtons() const { return _popupButtons; }
    PROPERTY Ref<SmartButton> roomLoginButton() const { return _roomLoginButton; }
    PROPERTY Ref<SmartButton> matchButton() const { return _matchButton; }
    PROPERTY Ref<Object> levelNumberLabel() const { return _levelNumberLabel; }
    PROPERTY Ref<RaraClip> vipLogo() const { return _vipLogo; }
    PROPERTY Ref<RaraClip> vipLogoBoost() const { return _vipLogoBoost; }
    PROPERTY Ref<TabbedPane> tabbedPane();
    // The helper that shows the offers in the clip, or the latest one if there are several.
    PROPERTY Ref<ProductOffersViewHelper> productOffersViewHelper() const { return _productOffersViewHelper; }
    // The purchase session that all offers of the asset share.
    PROPERTY Ref<PurchaseSession> purchaseSession();

private:
    Ref<SmartButton> wireButton(Text name, Function<void()> onClicked);

    void initLinkUrls();
    void navigateToUrl(Text url);
    void navigateToMirtazUrl();
    void initTabbedPane();
    void initAllProductOffers();
    void unifyProductOfferTabsIfNeeded();
    void onBuyButtonRolloverPlaySound();
    void onBuyClickecPlaySound(Ref<ProductOfferView> view);
    void initTournamentLobby();
    void onTournamentsLobbyButtonClicked();
    void initVipLobbyButton();
    void onVipLobbyButtonClicked();
    void initOpenShopButtons();
    void onOpenShopClicked();
    void initRoomLoginButton();
    void onRoomLoginClicked();
    void initAceTournament();
    void loginToAceTournament();
    void initMatchButton();
    void onMatchButtonClicked();
    void handleNextButton();
    void onNextButtonClicked(Ref<Event> event);
    void initVipLogo();
    void initLevelNumberLabel();
    void installExpiryTimer();
    void initShopCoupon();
    void initPopups();
    void openPopup(double assetId);
    void initScheduledBonuses();
    void initUserBalance();

    const Ref<RaraClip> _component;
    const Ref<DynamicAsset> _dynamicAsset;
    Ref<SmartButton> _openShopButton, _tournamentsLobbyButton, _vipLobbyButton, _roomLoginButton, _matchButton;
    const Ref<List<Ref<SmartButton>>> _linkButtons = make<List<Ref<SmartButton>>>();
    const Ref<List<Ref<SmartButton>>> _popupButtons = make<List<Ref<SmartButton>>>();
    Ref<RaraClip> _nextButton, _vipLogo, _vipLogoBoost;
    Ref<Object> _levelNumberLabel;
    Ref<TabbedPane> _tabbedPane;
    Ref<ProductOffersViewHelper> _productOffersViewHelper;
    Ref<PurchaseSession> _purchaseSession;
};

class DynamicContentBuilderUtils : public Object {
    CLASS()
public:
    // Writes the player's level with the prefix into the text fields with these names. Returns the last of the fields,
    // or null if there is none. The version is ignored.
    static Ref<Object> updateLabel(Text version, Ref<RaraClip> clip, Text name, Text otherName, Text prefix);
};
