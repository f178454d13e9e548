#pragma once

#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "starpak/ui/RaraClip.h"

class ProductOfferView;
class ProductOffersViewHelper;
class SmartButton;
class TabbedPane;

// Gives the clip of scheduled content its behaviour, by the names of its parts. Each part may be missing, and is null
// then.
class DynamicAssetDecorator : public Object {
    CLASS()
public:
    static constexpr const char* CLIENT_PROPERTY_NAME = "$DynamicAssetDecorator";

    // It is kept on the clip.
    DynamicAssetDecorator(Ref<DynamicAsset> dynamicAsset, Ref<RaraClip> component);
    // Without the steps of the asset's kind.
    static Ref<DynamicAssetDecorator> decorateDynamicAssetRaraClip(Ref<DynamicAsset> dynamicAsset, Ref<RaraClip> clip);
    static Ref<DynamicAssetDecorator> fromClip(Ref<RaraClip> clip);

    void decorate();
    // For the parts whose names begin with the prefix.
    void initScrollPane(Text prefix = "");
    void initProductOffers(Ref<List<double>> productOfferIds, Text prefix = "");
    // "Tab=coins" opens that tab.
    void processHints(Text hints);
    // Of the buttons that open the shop, a popup, a room or a match.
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
    // The one that was made last.
    PROPERTY Ref<ProductOffersViewHelper> productOffersViewHelper() const { return _productOffersViewHelper; }
    // One for all its offers.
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
    // Writes the player's level, behind the prefix, into the fields of these names, alike for art of any version.
    // Answers the last of them; null when there is none.
    static Ref<Object> updateLabel(Text version, Ref<RaraClip> clip, Text name, Text otherName, Text prefix);
};
