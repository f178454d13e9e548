/*
 * Builds the lobby's control panel from a single clip and adapts it to the page shown. processClip
 * sets the order: the clip is placed, panels and buttons are found in it, the keyed buttons are
 * shown or hidden, and art starts loading before switchView first runs. From then on switchView
 * decides for a page which panel and buttons are visible, and closeGaps spreads the visible ones
 * over their rows, so it has to follow a change of visibility. The phone version adds a settings
 * and a Facebook button on top of this.
 */
#include "ui/lobby/controlpanel/LobbyControlPanelView.h"

#include "Brand.h"
#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/ProfilePicturesCache.h"
#include "pm/RewardClubPm.h"
#include "pm/UserPm.h"
#include "services/facebook/FacebookService.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/facebook/FacebookConnectButton.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/bonusarea/LobbyBonusArea.h"
#include "ui/lobby/controlpanel/LobbyControlPanelButtons.h"
#include "ui/lobby/layout/LobbyLayoutManager.h"
#include "ui/topbar/InboxPopupButton.h"
#include "ui/topbar/SettingsButtonMobile.h"
#include "ui/topbar/TopBarButtons.h"

static constinit Log logger(LobbyControlPanelView::record);

constexpr int kDynamicButtonCount = 10;

Ref<List<Text>> VersionHotButtons::buttons()
{
    if (!_buttons)
        _buttons = make<List<Text>>(std::initializer_list<Text>{"SALE", "LOTTERY"});
    return _buttons;
}

// ---- Building ----

void LobbyControlPanelView::processClip(Ref<RaraClip> mainContainer)
{
    _component = GuiUtils::createClip("com.orvanta.lobby.ControlPanel");
    _component->setName("lobbyControlPanel");
    // Narrow means at least twice as high as wide: 1000 by 2000 is narrow, 1000 by 1999 is wide.
    bool isNarrow = StageHelper::virtualStageHeight() >= 2 * StageHelper::virtualStageWidth();
    _component->gotoAndStopIfExists(isNarrow ? "#Narrow" : "#Wide");
    install(mainContainer);
    profilePicturesCache = make<ProfilePicturesCache>(1, "personal");
    findPanels();
    createButtons();
    // The logged argument does the colouring, so dropping this message would leave the children
    // uncoloured. It runs after createButtons to reach the art swapped in there.
    logger.info(
        "Number of children tint colored in Lobby Control Panel: {0}", LobbyUtils::updateChildrenColor(_component));
    if (auto picture = _component->fishRaraClip("playerProfileImage"))
        profilePicturesCache->setOrLoad(picture, UserPm::instance->user->imageUrl);
    handleHotButtons();
    loadScheduledArt();
    switchView(LobbyType::Slots);
    // Membership decides whether the reward club button is shown, so a change repeats the switch
    // to the same page.
    RewardClubPm::instance->rewardClubsChanged()->add(this, [this] { switchView(_lobbyType); });
}

void LobbyControlPanelView::install(Ref<RaraClip> mainContainer)
{
    // Off phones, a holder in the main container fixes the place, so no layout data is needed and
    // _bounds stays null.
    if (!Platform::current->isMobile()) {
        GuiUtils::removeAllAndSet(mainContainer->fishRaraClip("controlPanelHolder"), _component);
        return;
    }
    _layoutConfiguration =
        ComponentLayoutConfiguration::fromJson(_component->getClientProperty("json_layoutConfiguration").as<MapBase>());
    _bounds = _component->fish("controlPanelBounds");
    if (!_layoutConfiguration || !_bounds)
        throw Error("The control panel needs a json_layoutConfiguration and a child controlPanelBounds");
    _layoutConfiguration->setName("LobbyControlPanel");
    _bounds->setVisible(false);
    LobbyLayoutManager::instance->addLayoutComponent(Ref(this));
}

void LobbyControlPanelView::findPanels()
{
    defaultPanel = _component->fishRaraClip("nonVipPanel");
    auto find = [&](Ref<LobbyType> type, const char* name) {
        auto own = _component->fishRaraClip(name);
        // Pages without their own panel share the default one, so several types can map to the
        // same clip, or to null if that is missing too.
        panelViews->set(type, own ? own : defaultPanel);
        return panelViews->get(type);
    };
    slotsPanel = find(LobbyType::Slots, "slotsPanel");
    vipPanel = find(LobbyType::VIP, "vipPanel");
    arcadePanel = find(LobbyType::Arcade, "arcadePanel");
    personalPanel = find(LobbyType::Personal, "personalPanel");
    casinoPanel = find(LobbyType::Casino, "casinoPanel");
    tournamentsPanel = find(LobbyType::Tournaments, "tournamentsPanel");
    find(LobbyType::Mirtaz, "mirtazPanel");
}

void LobbyControlPanelView::createButtons()
{
    auto create = [&]<class T>(Ref<T>& button, auto... arguments) {
        button = make<T>(arguments...);
        // Listed before init, so that destroy reaches the button even if init throws.
        _buttons->push(button);
        button->init(_component);
    };
    create(sendGiftsButton);
    _inboxButton = make<InboxPopupButton>();
    _inboxButton->processTopBar(_component);
    _playerProfileButton = make<PlayerProfileButton>();
    _playerProfileButton->processTopBar(_component);
    create(tournamentsButton);
    create(tournamentsBackToLobbyButton, "tournamentsBackToLobbyButton");
    create(tournamentsHistoryButton);
    dynamicControlPanelButtons = make<List<Ref<LobbyControlPanelButtonView>>>();
    // Sized in advance, since create fills the elements through references that growing the list
    // could break.
    dynamicControlPanelButtons->resize(kDynamicButtonCount);
    for (int i = 0; i < kDynamicButtonCount; ++i)
        create(dynamicControlPanelButtons[i], i);
    create(clubLobbyButton);
    create(lotteryLobbyButton);
    // The lottery button is passed by value and so must already exist.
    create(rewardClubLobbyButton, lotteryLobbyButton);
    create(vipButton);
    create(vipBackToLobbyButton, "vipBackToLobbyButton");
    create(personalButton);
    create(personalBackToLobbyButton, "personalBackToLobbyButton");
    create(casinoButton);
    create(casinoBackToLobbyButton, "casinoBackToLobbyButton");
    // Has to stay the last button made with create, because switchView takes it as proof that the
    // others exist.
    create(saleButton);
    lobbyBonusArea = make<LobbyBonusArea>();
    lobbyBonusArea->init(_component);
}

void LobbyControlPanelView::handleHotButtons()
{
    // A result of true replaces the rules below and also skips the later notification.
    if (notifyAspect<"LobbyControlPanelView.handleHotButton.before">(this))
        return;
    auto keys = VersionHotButtons::buttons();
    if (OrvixEnvironment::current == OrvixEnvironment::LocalDev)
        keys = make<List<Text>>(std::initializer_list<Text>{"PRIZE_QUEST", "ARCADE"});
    saleButton->setVisible(keys->contains("SALE"));
    clubLobbyButton->setVisible(keys->contains("CLUB"));
    lotteryLobbyButton->setVisible(keys->contains("LOTTERY"));
    notifyAspect<"LobbyControlPanelView.handleHotButton.after">(this);
}

void LobbyControlPanelView::loadScheduledArt()
{
    auto assets = DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::LobbyControlPanel);
    for (auto place : _component->fishRaraClips("controlPanelAsset*")) {
        Text location = place->getClientProperty("assetLocation").to<Text>();
        auto asset = firstIn(assets, [&](const DynamicAsset& each) { return each.assetLocation == location; });
        // Tests the location as well, because a place without one could match an asset without
        // one. Places without art are removed.
        if (location && asset)
            _loadTasks->push(
                LobbyUtils::loadForLobby(asset->url, {this, [place, asset] { showScheduledArt(place, asset); }}));
        else
            place->removeFromParent();
    }
}

void LobbyControlPanelView::showScheduledArt(Ref<RaraClip> place, Ref<DynamicAsset> asset)
{
    GuiUtils::removeAllAndSet(place, asset->createRaraClip("ControlPanelAsset"));
}

Ref<DisplayObject> LobbyControlPanelView::view() { return _component; }

Rectangle LobbyControlPanelView::viewBounds() { return _bounds ? GuiUtils::bounds(_bounds) : Rectangle(); }

void LobbyControlPanelView::destroy()
{
    // Ends callbacks before the objects they use go away, such as a package load that would still
    // fill its place.
    endCallbacks(this);
    DestroyUtils::destroyAll(_loadTasks);
    DestroyUtils::destroyAll(_buttons);
    DestroyUtils::destroyAll(arrayOf(_inboxButton, _playerProfileButton, lobbyBonusArea, profilePicturesCache));
}

// ---- From page to page ----

void LobbyControlPanelView::switchView(Ref<LobbyType> lobbyType)
{
    logger.info("switchView to:{0}", lobbyType->name());
    _lobbyType = lobbyType;
    // Creating the panel has failed before the buttons were made.
    if (!saleButton)
        return;
    // The page with floors shows slots, too.
    auto shown = panelViews->has(lobbyType) ? panelViews->get(lobbyType) : slotsPanel;
    // Compares panels, not types. If the VIP and casino pages both fall back to the default panel,
    // a comparison by type would show it for one entry and hide it for the other.
    for (auto [type, panel] : panelViews)
        if (panel)
            panel->setVisible(panel == shown);

    bool isSharedDesign = BrandHelper::zephrineOrWinHarvaleLobbyControlPanel();
    // On the VIP page the separate design hides vipButton and shows vipBackToLobbyButton. The
    // shared design disables vipButton there instead of hiding it, and never shows the button that
    // leads back.
    auto setPair = [&](Ref<LobbyPageButton> there, Ref<LobbyPageButton> back) {
        bool isThere = there->lobbyType() == lobbyType;
        isSharedDesign ? there->setEnabled(!isThere) : there->setVisible(!isThere);
        back->setVisible(isThere && !isSharedDesign);
    };
    setPair(vipButton, vipBackToLobbyButton);
    setPair(personalButton, personalBackToLobbyButton);
    setPair(casinoButton, casinoBackToLobbyButton);
    setPair(tournamentsButton, tournamentsBackToLobbyButton);

    bool isTournaments = lobbyType == LobbyType::Tournaments;
    tournamentsHistoryButton->setVisible(isTournaments);
    rewardClubLobbyButton->setVisible(!isTournaments);
    if (!isSharedDesign)
        lotteryLobbyButton->setVisible(!isTournaments);
    closeGaps();
}

// Centres the visible buttons in equal slots around the row's origin. With a rowWidth of 600 and 3
// buttons, slots are 200 wide and the places are -200, 0 and 200; a buttonWidth of 250 then scales
// them to 0.8. Two buttons get 300 each and keep their full size, as the scale never exceeds 1. A
// row without visible buttons skips the loop, so nothing is divided by 0.
void LobbyControlPanelView::closeGaps()
{
    for (auto row : _component->fishRaraClips("buttonRow*")) {
        auto shown = row->children();
        std::erase_if(shown, [](auto& button) { return !button->visible(); });
        double count = double(shown.size()), width = row->getClientProperty("rowWidth", 0).toNumber();
        double drawn = row->getClientProperty("buttonWidth", 1).toNumber();
        for (int place = 0; auto& button : shown)
            LobbyUtils::place(
                button, {width * ((place++ + 0.5) / count - 0.5), 0}, std::min(1., width / count / drawn));
    }
}

void LobbyControlPanelView::setResponsive(bool responsive)
{
    // Club and scheduled buttons are left out, so this call doesn't change how they react.
    for (auto button : _buttons)
        if (button != clubLobbyButton && !as<LobbyControlPanelButtonView>(button))
            button->setResponsive(responsive);
    if (_inboxButton)
        _inboxButton->setResponsive(responsive);
    if (_playerProfileButton)
        _playerProfileButton->setResponsive(responsive);
}

// ---- On phones ----

void LobbyControlPanelViewMobile::processClip(Ref<RaraClip> mainContainer)
{
    LobbyControlPanelView::processClip(mainContainer);
    _settingsButton = make<SettingsButtonMobile>();
    _settingsButton->processTopBar(component());
    _connectToFacebookButton = make<FacebookConnectButton>(component()->fishRaraClip("connectToFacebookButton"));
    FacebookService::instance->connectionStateChangedSignal()->add(
        this, &LobbyControlPanelViewMobile::updateConnectionState);
    // Must be added after the button's own listener, which shows the button.
    GameSignals::instance->lobbyBecameVisible->add(this, &LobbyControlPanelViewMobile::updateConnectionState);
    updateConnectionState();
}

void LobbyControlPanelViewMobile::updateConnectionState()
{
    bool isConnected = FacebookService::instance->isUserConfiguredAsConnected();
    // The button vanishes once the user is connected, except for this one brand, which keeps it
    // and only disables it.
    if (!Brand::Mirtaz->isActive())
        _connectToFacebookButton->setVisible(!isConnected);
    else if (auto button = _connectToFacebookButton->button())
        button->setEnabled(!isConnected);
    // In the shared design the gift button is shown just while the connect button is hidden.
    if (BrandHelper::zephrineOrWinHarvaleLobbyControlPanel())
        sendGiftsButton->setVisible(!_connectToFacebookButton->visible());
    closeGaps();
}

void LobbyControlPanelViewMobile::setResponsive(bool responsive)
{
    LobbyControlPanelView::setResponsive(responsive);
    if (_connectToFacebookButton)
        _connectToFacebookButton->setResponsive(responsive);
}

double LobbyControlPanelViewMobile::getGlobalTopY()
{
    // Takes the clip's y as the lower edge and goes up by the scaled height: y 700, height 100 and
    // scale 0.5 give 650. The result is in the parent's coordinates, so the parent converts it.
    Point local{0, component()->y() - bounds()->height() * bounds()->parent()->scaleY()};
    Point global = component()->parent()->localToGlobal(local);
    logger.info("LobbyControlPanel localPoint={0}, globalPoint={1}", GuiUtils::pointToText(local),
        GuiUtils::pointToText(global));
    return global.y;
}

void LobbyControlPanelViewMobile::destroy()
{
    // Ends the callbacks first, so that updateConnectionState can't run on the destroyed Facebook
    // button.
    LobbyControlPanelView::destroy();
    DestroyUtils::destroyAll(arrayOf(_connectToFacebookButton, _settingsButton));
}
