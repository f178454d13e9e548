/*
 * Brings the clip of a dynamic asset to life: it finds children by fixed names and gives them
 * handlers, offers, countdowns and data of the player. Parts that a clip lacks are mostly skipped,
 * so the artwork decides which features appear. decorateClip() creates the decorator, which
 * registers itself with the clip, and then runs decorate(); later callers get it back from the
 * clip to pass hints. Many methods first notify a hook, and a script that handles it replaces the
 * built-in step. One purchase session, created on first use, serves the offers of the clip.
 */
#include "data/dynamiccontent/DynamicAssetDecorator.h"

#include "Brand.h"
#include "Platform.h"
#include "common/gui/ButtonState.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TabbedPane.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "data/dynamiccontent/AssetDecoration.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "platform/log/Log.h"
#include "pm/AceTournamentPm.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/UserPm.h"
#include "pm/shop/ShopCouponPm.h"
#include "services/lobby/SelvinaLobbyManagerService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/LobbyHelper.h"
#include "ui/lobby/LobbyType.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/shop/ProductOfferView.h"
#include "ui/shop/ProductOffersViewHelper.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "ui/user/UserBalanceView.h"
#include "ui/vip/VipLevelUtils.h"

static constinit Log logger(DynamicAssetDecorator::record);

// The maximum number of popup buttons and of scheduled bonuses in a clip.
constexpr int kMostNumbered = 20;

// The clip refers back to its decorator through a client property, which is set before decorate()
// runs and on which fromClip() relies. Without a clip there is nowhere to register.
DynamicAssetDecorator::DynamicAssetDecorator(Ref<DynamicAsset> dynamicAsset, Ref<RaraClip> component)
    : _component(component), _dynamicAsset(dynamicAsset)
{
    if (component)
        component->putClientProperty(CLIENT_PROPERTY_NAME, Ref(this));
}

Ref<DynamicAssetDecorator> DynamicAssetDecorator::decorateDynamicAssetRaraClip(
    Ref<DynamicAsset> dynamicAsset, Ref<RaraClip> clip)
{
    if (auto replaced = notifyAspect<"DynamicAssetDecorator.decorateDynamicAssetRaraClip", Ref<DynamicAssetDecorator>>(
            dynamicAsset, clip))
        return *replaced;
    return decorateClip(dynamicAsset, clip);
}

Ref<DynamicAssetDecorator> DynamicAssetDecorator::fromClip(Ref<RaraClip> clip)
{
    if (auto replaced = notifyAspect<"DynamicAssetDecorator.fromClip", Ref<DynamicAssetDecorator>>(clip))
        return *replaced;
    return clip->getClientProperty(CLIENT_PROPERTY_NAME).as<DynamicAssetDecorator>();
}

// Runs the setup steps in order. A hook that handles "before" skips them all, and "after" is only
// sent when none of them has thrown.
void DynamicAssetDecorator::decorate()
{
    logger.debug("Decorating Dynamic Asset id={0}, name={1}", _dynamicAsset->id, _dynamicAsset->name);
    if (notifyAspect<"DynamicAssetDecorator.decorate.before">(this))
        return;
    try {
        initLinkUrls();
        // processHints() can only select a tab once this has created the pane.
        initTabbedPane();
        initScrollPane();
        initAllProductOffers();
        initTournamentLobby();
        initVipLobbyButton();
        initOpenShopButtons();
        initRoomLoginButton();
        initAceTournament();
        initMatchButton();
        handleNextButton();
        initVipLogo();
        initLevelNumberLabel();
        installExpiryTimer();
        initShopCoupon();
        initPopups();
        initScheduledBonuses();
        initUserBalance();
        ClipUtils::addOffsetLocation(_component);
    } catch (const std::exception& caught) {
        Error error = Error::from(caught);
        // Adds the asset's id and name, since the caught error alone may not tell whose clip
        // failed. The clip can be null here, which is why it is checked.
        throw Error("Error decorating asset clip " + (_component ? _component->getFullyQualifiedName() : Text("<NULL>"))
            + " of asset id " + _dynamicAsset->id + " with name: " + _dynamicAsset->name + "\n" + error.message() + "\n"
            + error.stackText());
    }
    notifyAspect<"DynamicAssetDecorator.decorate.after">(this);
}

// Finds a button by name and connects the handler. Returns null if the clip has no such button, so
// callers can store the result as it is but must check it before use.
Ref<SmartButton> DynamicAssetDecorator::wireButton(Text name, Function<void()> onClicked)
{
    auto button = _component->fishSmartButton(name);
    if (button)
        button->clicked()->add(onClicked);
    return button;
}

void DynamicAssetDecorator::changeResponsiveState(bool responsive)
{
    if (notifyAspect<"DynamicAssetDecorator.changeResponsiveState">(this, responsive))
        return;
    // Fields of buttons that the clip lacks are null, hence the checks in the loop.
    std::vector buttons{_openShopButton, _roomLoginButton, _matchButton};
    for (auto button : _popupButtons)
        buttons.push_back(button);
    for (auto& button : buttons) {
        if (button)
            button->setResponsive(responsive);
        // A button that stops reacting while pressed or under the pointer would otherwise keep
        // that look.
        if (button && !responsive)
            button->setButtonState(ButtonState::Up);
    }
}

void DynamicAssetDecorator::destroy()
{
    for (auto button : _linkButtons)
        button->destroy();
    _linkButtons->clear();
    // The field is emptied before the button is destroyed, so a second destroy() finds nothing to
    // do.
    for (auto* button : {&_openShopButton, &_tournamentsLobbyButton, &_vipLobbyButton})
        if (auto gone = std::exchange(*button, nullptr))
            gone->destroy();
    // Makes onNextButtonClicked() do nothing if a click still arrives.
    _nextButton = nullptr;
}

// ---- Links ----

void DynamicAssetDecorator::initLinkUrls()
{
    if (notifyAspect<"DynamicAssetDecorator.initLinkUrls">(this) || !_dynamicAsset->linkUrls)
        return;
    // The number of buttons found so far is also the index of the address: the first address goes
    // to "webLink_0", the second to "webLink_1".
    for (Text url : _dynamicAsset->linkUrls) {
        auto button =
            wireButton(Text("webLink_") + _linkButtons->size(), {this, &DynamicAssetDecorator::navigateToUrl, url});
        // The first missing button ends the loop. With three addresses and only "webLink_0" and
        // "webLink_2" in the clip, just the first address gets a button.
        if (!button)
            return;
        _linkButtons->push(button);
    }
}

void DynamicAssetDecorator::navigateToUrl(Text url)
{
    if (notifyAspect<"DynamicAssetDecorator.navigateToUrl">(this, url))
        return;
    // For this brand, "{inviteUrl}" marks an address that starts an invitation instead of being
    // opened.
    if (Brand::Mirtaz->isActive() && url && url.contains("{inviteUrl}"))
        navigateToMirtazUrl();
    else
        NavigateToUrlHelper::navigate(url);
}

void DynamicAssetDecorator::navigateToMirtazUrl()
{
    if (!notifyAspect<"DynamicAssetDecorator.navigateToMirtazUrl">(this))
        SharedMap::invoke("MirtazOneLinkHelper.performInviteRequest");
}

// ---- Tabs, pages and panes ----

void DynamicAssetDecorator::initTabbedPane()
{
    if (!notifyAspect<"DynamicAssetDecorator.initTabbedPane">(this))
        _tabbedPane = make<TabbedPane>(_component);
}

Ref<TabbedPane> DynamicAssetDecorator::tabbedPane()
{
    return notifyAspect<"DynamicAssetDecorator.tabbedPane", Ref<TabbedPane>>(this).value_or(_tabbedPane);
}

void DynamicAssetDecorator::processHints(Text hints)
{
    if (notifyAspect<"DynamicAssetDecorator.processHints">(this, hints) || !hints)
        return;
    // In "Tab=coins, Size=2", the first hint has its equals sign at index 3, so "Tab" is the key
    // and "coins" the tab. Hints with another key or without an equals sign are passed over.
    for (Text hint : hints.split(","))
        if (int equals = hint.indexOf("="); equals >= 0 && hint.substring(0, equals).trim() == "Tab" && _tabbedPane)
            _tabbedPane->selectTabByName(hint.substring(equals + 1).trim());
}

void DynamicAssetDecorator::initScrollPane(Text prefix)
{
    if (notifyAspect<"DynamicAssetDecorator.initScrollPane">(this, prefix))
        return;
    auto clip = _component->fishRaraClip(prefix + "scrollPane");
    if (!clip)
        return;
    auto content = as<Container>(clip->fish("scrollPaneContent"));
    // Only marks the visible area: its size becomes the viewport of the pane, and it is hidden. A
    // clip with a scroll pane has to contain it.
    auto bounds = clip->fish("scrollPaneBounds");
    bounds->setVisible(false);
    auto pane =
        make<ScrollPane>(content, Rectangle{0, 0, bounds->width(), bounds->height()}, ScrollAxis::Y, true, clip);
    // Artwork can fix the length of the scrolled content with a second marker, which is hidden
    // like the first.
    if (auto extent = clip->fishRaraClip("contentBounds")) {
        pane->setContentHeightOrWidth(extent->height());
        extent->setVisible(false);
    }

    // The bar is looked up in the asset's clip, not in the pane's clip. Platforms other than
    // canvas and Windows remove it and leave dragging enabled.
    auto barClip = _component->fishRaraClip(prefix + "scrollBar");
    if (barClip && Platform::current->isCanvasOrWindows()) {
        // Where there is a scroll bar, the content can't be dragged.
        pane->setDisableMouseMovement(true);
        auto bar = make<ScrollBar>(barClip, ScrollAxis::Y);
        bar->setScrollPane(pane);
        bar->init();
    } else if (barClip) {
        GuiUtils::removeAllAndFromParent(barClip);
    }
}

void DynamicAssetDecorator::handleNextButton()
{
    if (notifyAspect<"DynamicAssetDecorator.handleNextButton">(this))
        return;
    _nextButton = _component->fishRaraClip("nextButton");
    if (!_nextButton)
        return;
    _nextButton->setAlpha(1);
    _nextButton->addEventListener("click", {this, &DynamicAssetDecorator::onNextButtonClicked});
}

void DynamicAssetDecorator::onNextButtonClicked(Ref<Event> event)
{
    if (notifyAspect<"DynamicAssetDecorator.onNextButtonClicked">(this, event) || !_nextButton)
        return;
    // The page can only be turned once. The object and method have to be the same as in
    // addEventListener(), or the listener stays.
    _nextButton->removeEventListener("click", {this, &DynamicAssetDecorator::onNextButtonClicked});
    _nextButton->setVisible(false);
    ContainerUtils::setVisible(_component, "page0", false);
}

// ---- Offers ----

Ref<PurchaseSession> DynamicAssetDecorator::purchaseSession()
{
    // Created on first use and then shared, so offers that decorateOffers() adds later belong to
    // the same session as the first ones.
    if (!_purchaseSession)
        _purchaseSession = _dynamicAsset->createPurchaseSession();
    return _purchaseSession;
}

void DynamicAssetDecorator::initAllProductOffers()
{
    if (notifyAspect<"DynamicAssetDecorator.initAllProductOffers">(this))
        return;
    // Has to come before the offers are shown, because it can change the ids in the segmentation,
    // from which the offers and the purchase session are made.
    unifyProductOfferTabsIfNeeded();
    auto segmentation = _dynamicAsset->matchingSegmentation;
    initProductOffers(segmentation ? segmentation->productOfferIds : nullptr);
}

void DynamicAssetDecorator::unifyProductOfferTabsIfNeeded()
{
    if (notifyAspect<"DynamicAssetDecorator.unifyProductOfferTabsIfNeeded">(this))
        return;
    auto segmentation = _dynamicAsset->matchingSegmentation;
    // Only shop popups whose clip asks for it are changed, and only once: the flag is in the
    // segmentation, so another clip of the same asset doesn't repeat the work.
    if (!_component->getClientProperty("unify_product_offers_tabs").toBoolean()
        || !is<ShopPopupDynamicAsset>(_dynamicAsset) || !segmentation || segmentation->unifiedTabOffers)
        return;
    // Changes the existing list, because the purchase sessions of earlier clips also use it.
    auto all = _dynamicAsset->getAllProductOfferIds();
    // Replaces the contents but keeps the list object. If it held 1 and 2 and the asset's offers
    // are 1, 2 and 3, whoever shares the list sees all three.
    if (auto own = segmentation->productOfferIds)
        own->items() = all->items();
    else
        segmentation->productOfferIds = all;
    segmentation->unifiedTabOffers = true;
}

// Shows the offers in the parts with this prefix and adds sounds to their buy buttons. A further
// call, such as from decorateOffers(), makes a new helper, and the field then refers to that one
// only.
void DynamicAssetDecorator::initProductOffers(Ref<List<double>> productOfferIds, Text prefix)
{
    if (notifyAspect<"DynamicAssetDecorator.initProductOffers">(this, productOfferIds, prefix))
        return;
    _productOffersViewHelper = make<ProductOffersViewHelper>(prefix);
    _productOffersViewHelper->init(_component, productOfferIds, purchaseSession());
    for (auto view : _productOffersViewHelper->productOfferViews) {
        view->buyClicked->add(this, &DynamicAssetDecorator::onBuyClickecPlaySound);
        view->buyButton->mouseOver()->add(this, &DynamicAssetDecorator::onBuyButtonRolloverPlaySound);
    }
}

void DynamicAssetDecorator::onBuyButtonRolloverPlaySound()
{
    if (!notifyAspect<"DynamicAssetDecorator.onBuyButtonRolloverPlaySound">(this))
        LobbySoundPlayer::instance()->playSound(LobbySoundRole::LobbyButtonOver);
}

void DynamicAssetDecorator::onBuyClickecPlaySound(Ref<ProductOfferView> view)
{
    if (!notifyAspect<"DynamicAssetDecorator.onBuyClickecPlaySound">(this, view))
        LobbySoundPlayer::instance()->playSound(LobbySoundRole::LobbyButtonClick);
}

// ---- Buttons that lead elsewhere ----

void DynamicAssetDecorator::initTournamentLobby()
{
    if (!notifyAspect<"DynamicAssetDecorator.initTournamentLobby">(this))
        _tournamentsLobbyButton =
            wireButton("tournamentsLobbyButton", {this, &DynamicAssetDecorator::onTournamentsLobbyButtonClicked});
}

void DynamicAssetDecorator::onTournamentsLobbyButtonClicked()
{
    if (notifyAspect<"DynamicAssetDecorator.onTournamentsLobbyButtonClicked">(this))
        return;
    if (ApplicationGameView::isLobbyShown())
        return SelvinaLobbyManagerService::instance()->gotoToLobby(LobbyType::Tournaments, true);
    // Set before the way back starts, so that the lobby can find it on arrival.
    SharedLobbyVars::instance()->showTournamentsLobby = true;
    BackToLobbyHelper::goBackWithDefaultTask();
}

void DynamicAssetDecorator::initVipLobbyButton()
{
    if (!notifyAspect<"DynamicAssetDecorator.initVipLobbyButton">(this))
        _vipLobbyButton = wireButton("vipLobbyButton", {this, &DynamicAssetDecorator::onVipLobbyButtonClicked});
}

void DynamicAssetDecorator::onVipLobbyButtonClicked()
{
    // The popup closes in any case, but outside the lobby nothing else happens.
    if (auto popup = BaseMessagePopup::getParentPopup(_component))
        popup->popupCloseRequest();
    if (ApplicationGameView::isLobbyShown())
        SelvinaLobbyManagerService::instance()->gotoToLobby(LobbyType::VIP, true);
}

void DynamicAssetDecorator::initOpenShopButtons()
{
    if (!notifyAspect<"DynamicAssetDecorator.initOpenShopButtons">(this))
        _openShopButton = wireButton("openShopButton", {this, &DynamicAssetDecorator::onOpenShopClicked});
}

void DynamicAssetDecorator::onOpenShopClicked()
{
    if (!notifyAspect<"DynamicAssetDecorator.onOpenShopClicked">(this))
        ShopOpenerHelper::create()->openShop();
}

void DynamicAssetDecorator::initRoomLoginButton()
{
    if (!notifyAspect<"DynamicAssetDecorator.initRoomLoginButton">(this))
        _roomLoginButton =
            _component->fishSmartButton("roomLoginButton", {this, &DynamicAssetDecorator::onRoomLoginClicked});
}

void DynamicAssetDecorator::onRoomLoginClicked()
{
    if (notifyAspect<"DynamicAssetDecorator.onRoomLoginClicked">(this))
        return;
    // The popup closes before the login, so that it doesn't stay open over the room.
    if (auto popup = _component->getClientProperty("BaseMessagePopup.this").as<BaseMessagePopup>())
        popup->popupCloseRequest();
    SharedRoomManager::loginToRoom(_dynamicAsset->roomId);
}

void DynamicAssetDecorator::initAceTournament()
{
    if (!notifyAspect<"DynamicAssetDecorator.initAceTournament">(this))
        wireButton("aceTournamentButton", {this, &DynamicAssetDecorator::loginToAceTournament});
}

void DynamicAssetDecorator::loginToAceTournament()
{
    if (notifyAspect<"DynamicAssetDecorator.loginToAceTournament">(this) || !AceTournamentPm::instance)
        return;
    double id = _dynamicAsset->aceTournamentDefinitionId;
    if (AceTournamentPm::instance->getDefinition(id))
        AceTournamentPm::instance->loginToTournament(id);
}

void DynamicAssetDecorator::initMatchButton()
{
    if (!notifyAspect<"DynamicAssetDecorator.initMatchButton">(this))
        _matchButton = wireButton("matchButton", {this, &DynamicAssetDecorator::onMatchButtonClicked});
}

void DynamicAssetDecorator::onMatchButtonClicked()
{
    if (!notifyAspect<"DynamicAssetDecorator.onMatchButtonClicked">(this))
        MatchInvitationPm::instance->openRandomMatchInvitationPopup();
}

void DynamicAssetDecorator::initPopups()
{
    if (notifyAspect<"DynamicAssetDecorator.initPopups">(this))
        return;
    auto ids = _dynamicAsset->popupIds;
    for (int i = 0; i < kMostNumbered; ++i)
        if (auto button = _component->fishSmartButton(Text("popupButton") + i)) {
            // Buttons without an id are kept too, so that changeResponsiveState() reaches them.
            // With the ids 7 and 9, "popupButton0" opens 7, "popupButton1" opens 9 and
            // "popupButton2" gets no handler. A gap in the numbers doesn't end the search.
            _popupButtons->push(button);
            if (ids && i < ids->size())
                button->clicked()->add(this, &DynamicAssetDecorator::openPopup, double((*ids)[i]));
        }
}

void DynamicAssetDecorator::openPopup(double assetId)
{
    if (notifyAspect<"DynamicAssetDecorator.openPopup">(this, assetId))
        return;
    // The asset is looked up at the click, so one that is gone by then opens nothing.
    if (auto asset = DynamicAssetsPm::instance->getDynamicAssetById(assetId))
        make<DynamicAssetPopup>(asset)->show();
}

// ---- What it shows of the player, and of the time ----

void DynamicAssetDecorator::initVipLogo()
{
    if (notifyAspect<"DynamicAssetDecorator.initVipLogo">(this))
        return;
    _vipLogo = VipLevelUtils::initVipLevelView(_component, "vipLevelLogo", false);
    _vipLogoBoost = VipLevelUtils::initVipLevelView(_component, "vipLevelLogoBoost", true);
}

// Writes the player's level into the labels with either name. With the prefix "Level " and level
// 12, the text is "Level 12". If both labels exist, both change and the second is returned; if
// neither does, the result is null. The first argument is not used.
Ref<Object> DynamicContentBuilderUtils::updateLabel(Text, Ref<RaraClip> clip, Text name, Text otherName, Text prefix)
{
    Ref<Object> found;
    for (auto& each : {name, otherName})
        if (auto label = clip->fishSmartTextField(each)) {
            ContainerUtils::updateSmartTextField(clip, each, prefix + UserPm::instance->levelNumber());
            found = label;
        }
    return found;
}

void DynamicAssetDecorator::initLevelNumberLabel()
{
    if (notifyAspect<"DynamicAssetDecorator.initLevelNumberLabel">(this))
        return;
    _levelNumberLabel =
        DynamicContentBuilderUtils::updateLabel("2.3.0", _component, "levelNumber", "levelNumberLabel", "");
}

void DynamicAssetDecorator::installExpiryTimer()
{
    if (notifyAspect<"DynamicAssetDecorator.installExpiryTimer">(this))
        return;
    // Uses expirationDate and not endsOn, because a feature can move the end of the countdown. A
    // value of 0 means that there is no countdown and hides the timer.
    bool expires = _dynamicAsset->expirationDate > 0;
    ContainerUtils::setVisible(_component, "expiryTimer", expires);
    if (auto label = expires ? _component->fishSmartTextField("expiryTimerTextField") : nullptr) {
        logger.debug("Installing CountdownTimer on asset: {0}", _dynamicAsset->name);
        CountdownTimer::install(label, _dynamicAsset->expirationDate);
    }
}

void DynamicAssetDecorator::initShopCoupon()
{
    if (notifyAspect<"DynamicAssetDecorator.initShopCoupon">(this))
        return;
    auto coupon = _component->fishRaraClip("shopCoupon");
    if (!coupon)
        return;
    // The visibility set here also decides below whether the countdown starts.
    coupon->setVisible(ShopCouponPm::instance->isActive());
    if (auto label = _component->fishSmartTextField("shopCouponExpiryTimerLabel"); label && coupon->visible())
        CountdownTimer::install(label, ShopCouponPm::instance->expiryTime());
}

void DynamicAssetDecorator::initScheduledBonuses()
{
    if (notifyAspect<"DynamicAssetDecorator.initScheduledBonuses">(this))
        return;
    auto ids = _dynamicAsset->scheduledBonusDefinitionIds;
    // A numbered clip is initialized even without an id: with 5 as the only id, "scheduledBonus0"
    // gets 5 and "scheduledBonus1" gets 0.
    for (int i = 0; i < kMostNumbered; ++i)
        if (auto clip = _component->fishRaraClip(Text("scheduledBonus") + i))
            SharedMap::invoke(
                "ScehculedBonus.initBonusFrom", arrayOf(ids && i < ids->size() ? double((*ids)[i]) : 0., clip));
}

void DynamicAssetDecorator::initUserBalance()
{
    if (notifyAspect<"DynamicAssetDecorator.initUserBalance">(this) || !_component->fish("userBalance"))
        return;
    auto view = make<UserBalanceView>();
    view->processTopBar(_component);
    view->initDestroy();
}

// ---- AssetDecoration.h ----

Ref<DynamicAssetDecorator> decorateClip(Ref<DynamicAsset> asset, Ref<RaraClip> clip)
{
    // The constructor already ties the decorator to the clip, so steps within decorate() can find
    // it with fromClip().
    auto decorator = make<DynamicAssetDecorator>(asset, clip);
    decorator->decorate();
    return decorator;
}

void decorateAssetView(Ref<DynamicAsset> asset, Ref<RaraClip> clip)
{
    DynamicAssetDecorator::decorateDynamicAssetRaraClip(asset, clip);
}

void decorateOffers(Ref<DynamicAssetDecorator> decorator, Ref<List<double>> productOfferIds, Text prefix)
{
    decorator->initScrollPane(prefix);
    decorator->initProductOffers(productOfferIds, prefix);
}

Ref<DynamicAssetDecorator> decoratorOf(Ref<RaraClip> clip, Text hints)
{
    // The clip has to be decorated first, because fromClip() finds only what a decorator has
    // registered there.
    auto decorator = DynamicAssetDecorator::fromClip(clip);
    decorator->processHints(hints);
    return decorator;
}

Ref<PurchaseSession> purchaseSessionOf(Ref<DynamicAssetDecorator> decorator) { return decorator->purchaseSession(); }
