/*
 * Creates the clip of the top bar, connects the separate parts to it and fits it to the screen.
 * recreateView is the centre: it releases the old clip, builds a new one, adds it to the stage and
 * lays it out. It runs at the start, when a phone is turned, and when a resized desktop window
 * calls for different art. The name of the current state and the picture cache outlive the clip,
 * while panels, groups and bounds belong to one clip and are dropped with it. The lobby and the
 * rooms then switch frames and show or hide buttons through the changeTo methods.
 */
#include "ui/topbar/TopBarViewBase.h"

#include "Brand.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "Platform.h"
#include "common/geom/Dimension.h"
#include "common/gui/ButtonState.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DebugUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/application/layout/DeviceLayoutHelper.h"
#include "ui/application/layout/LayoutHelper.h"
#include "ui/cashback/CashBackTopBarView.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "ui/happyhour/HappyHourHelper.h"
#include "ui/lobby/LobbyType.h"
#include "ui/lottery/LotteryCountdownTimer.h"
#include "ui/topbar/InboxPopupButton.h"
#include "ui/topbar/SettingsButtonMobile.h"
#include "ui/topbar/SideBar.h"
#include "ui/topbar/ToggleButtons.h"
#include "ui/topbar/TopBarButtons.h"
#include "ui/topbar/TopBarSaleView.h"
#include "ui/user/UserBalanceView.h"
#include "ui/user/UserXpView.h"

static constinit Log logger(TopBarViewBase::record);

// Together with the factor below, this limits how small the bar can get: the hundredth try uses
// 0.975 to the power of 99, about 8% of the first scale.
constexpr int kMostTries = 100;
constexpr double kShrinking = 0.975;
constexpr int kPictures = 20;

static constexpr const char* kDesktopBar = "com.orvanta.lobby.TopBar";

static bool isMobile() { return GameProperties::getPlatform()->isMobile(); }

// Returns the name of the clip for the current screen. In an upright window, the bar for desktops would be tiny, so the
// one for upright phones is used if the art has it.
static Text chooseBar()
{
    // On mobile devices the orientation's name is always appended, with no check that such a clip
    // exists. Only the desktop branch falls back to the plain name. A square window doesn't count
    // as upright.
    const Text name = kDesktopBar, upright = name + "_Portrait";
    if (isMobile())
        return name + "_" + StageHelper::deviceOrientation()->name();
    bool isUpright = StageHelper::virtualStageHeight() > StageHelper::virtualStageWidth();
    return isUpright && RaraPakLibrary::hasLinkage(upright) ? upright : name;
}

void TopBarViewBase::init()
{
    logger.info("TopBar init - begin");
    // Must come before recreateView: PlayerProfileButton gets the picture cache through this
    // instance while it is being connected.
    TopBarViewHelper::setInstance(this);
    StageHelper::mobileDeviceOrientationChanged()->add(this, &TopBarViewBase::recreateView);
    GameSignals::instance->destroyRoom->add(this, &TopBarViewBase::onRoomDestroyed);
    recreateView();
    logger.info("TopBar init - complete");
    notifyAspect<"TopBarView.initForTheFirstTime">(this);
}

void TopBarViewBase::destroyByContext()
{
    // With the instance gone, PlayerProfileButton::destroy skips unloading its single picture. The
    // whole cache is destroyed below instead, after the parts that use it.
    TopBarViewHelper::setInstance(nullptr);
    releaseView();
    _profilePicturesCache = DestroyUtils::destroy(_profilePicturesCache);
}

void TopBarViewBase::onRoomDestroyed()
{
    if (fullScreenToggleButton)
        fullScreenToggleButton->refreshView();
    // Highlights that are still on because the player has left during an introduction are turned off.
    for (auto& light : {userBalance->getCoinsLauncherTargetHighlightClip(), userXpView->getLevelUpHighlightClip()})
        if (light && light->currentHashFrameLabel() == "#Highlight_Show")
            light->gotoAndPlay("#Highlight_Hide");
}

// ---- The clip ----

void TopBarViewBase::recreateView()
{
    // A bar that was hidden before the change stays hidden after it. The very first one is
    // visible.
    bool visible = !_view || _view->visible();
    // The old parts must be released before createNewView, because several of them are the same
    // objects that are then connected to the new clip.
    releaseView();
    createNewView();
    _view->setVisible(visible);
    StageHelper::addChild(_view, StageLayer::TopBar);
    doLayout();
    notifyAspect<"TopBarView.recreateView">(this);
}

void TopBarViewBase::createNewView()
{
    // Remembered so that doLayout can tell when the window needs different art.
    _barName = chooseBar();
    _view = GuiUtils::createClip(_barName);
    // The only element the art must have. It gives the size for scaling and for getGlobalBottomY,
    // and can be measured although it is invisible.
    _bounds = _view->fish("topBarBounds");
    if (!_bounds)
        throw Error("The top bar " + _view->getFullyQualifiedName() + " has no topBarBounds");
    _bounds->setVisible(false);
    // Each panel's edges follow from its name: "bottomRightPanel" is right and bottom,
    // "rightPanel2" is right only. Lower case is needed for the search because of the capital in
    // "bottomRightPanel".
    for (Text name : {"leftPanel", "leftPanel2", "rightPanel", "rightPanel2", "bottomLeftPanel", "bottomRightPanel"})
        if (auto panel = _view->fish(name))
            _panels.push_back({panel, name.toLower().contains("right"), name.startsWith("bottom")});

    bindParts();
    if (Brand::Mirtaz->isActive())
        notifyAspect<"TopBarViewBase.initBuddyXpScoreView">(_view);

    // The order from left to right matters, as tryScale compares neighbours.
    for (auto name : {"_leftPanelBounds", "_centerPanelBounds", "_rightPanelBounds"})
        if (auto bounds = _view->fish(name)) {
            bounds->setVisible(false);
            _groups.push_back(SimpleLayoutableAsset::fromDisplayObject(bounds));
        }
    // An incomplete set is dropped. tryScale then finds no pair to compare and accepts the first
    // scale.
    if (_groups.size() < 3)
        _groups.clear();

    // A new clip knows nothing of the state chosen earlier, so it is applied again.
    changeState(_stateName);
    if (!isMobile()) {
        fullScreenToggleButton = make<FullScreenToggleButton>();
        fullScreenToggleButton->init(_view);
    }
    StageHelper::onAddedToStage(_view, {this, &TopBarViewBase::onAddedToStage});
    notifyAspect<"TopBarViewBase.createNewView">(this);
}

void TopBarViewBase::bindParts()
{
    // These four are obtained afresh for every clip, since releaseView destroys them and empties
    // their fields. The other parts are reused.
    _topBarSaleView = make<TopBarSaleView>();
    _featureBars = FeatureBarViewManager::instance();
    _sideBarButton = make<SideBarButton>();
    _happyHourHelper = make<HappyHourHelper>();

    // A part that fails must not keep the player from the game.
    auto bind = [this](auto&... parts) { (turn([&] { parts->processTopBar(_view); }), ...); };
    bind(
        userBalance, lotteryCountdownTimer, shopButton, userXpView, backToLobbyButton, settingsButton, _topBarSaleView);
    turn([&] { _featureBars->processView(_view); });
    bind(vipPopupButton, inboxPopupButton, salePopupButton, playerProfileButton);
    // This view is reached by name through the SharedMap. The result is kept so that releaseView
    // can destroy it.
    turn([&] { _challengeView = SharedMap::invoke("ChallengeTopBarView.processTopBar", arrayOf(_view)); });
    bind(cashBackView, _sideBarButton);
    turn([&] { _happyHourHelper->install(_view); });
}

void TopBarViewBase::releaseView()
{
    if (!_view)
        return;
    // Parts wrapped in std::exchange are given up for good. The rest stay in their members, so
    // their processTopBar has to work again after destroy.
    DestroyUtils::destroyAll(arrayOf(userBalance, lotteryCountdownTimer, shopButton, userXpView, backToLobbyButton,
        settingsButton, std::exchange(_topBarSaleView, nullptr), vipPopupButton, inboxPopupButton, salePopupButton,
        playerProfileButton, std::exchange(_challengeView, nullptr), cashBackView, std::exchange(_featureBars, nullptr),
        std::exchange(_sideBarButton, nullptr), std::exchange(_happyHourHelper, nullptr),
        std::exchange(fullScreenToggleButton, nullptr)));
    _bounds = nullptr;
    // The entries refer to children of the old clip and would otherwise be laid out together with
    // the new ones.
    _panels.clear();
    _groups.clear();
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
}

// ---- Layout ----

void TopBarViewBase::onAddedToStage()
{
    StageHelper::resize()->add(this, &TopBarViewBase::doLayout);
    doLayout();
}

void TopBarViewBase::doLayout()
{
    // Resizing a desktop window can make it upright or wide. recreateView calls doLayout itself,
    // and by then _barName matches, so this doesn't repeat endlessly. Phones rely on the
    // orientation signal instead.
    if (!isMobile() && _barName != chooseBar())
        return recreateView();
    // An upright desktop window uses the upright art, and so the layout for phones too.
    _barName == kDesktopBar ? doLayoutWeb() : doLayoutMobile();
}

void TopBarViewBase::doLayoutWeb()
{
    if (!_view || !_view->stage())
        return;
    auto design = GameProperties::getNativeDesignStageSize();
    // The bar shrinks with the window but never grows beyond its design size. If the window has
    // 1.5 times the design's width and 0.75 times its height, the scale is min(1.5, 0.75, 1) =
    // 0.75.
    place(std::min(
        {StageHelper::virtualStageWidth() / design->width, StageHelper::virtualStageHeight() / design->height, 1.}));
    _featureBars->adjustSize();
}

void TopBarViewBase::doLayoutMobile()
{
    if (!_view || !_view->parent())
        return;
    Rectangle bounds = _bounds->getBounds(_view);
    // The scale at which the bar fills the width. A stage of 960 and bounds of 1200 under an
    // unscaled parent give 0.8. A device layout can lower this because of the bar's height, but
    // can't raise it.
    double scale = StageHelper::virtualStageWidth() / (bounds.width * GuiUtils::getRealScaleX(_view->parent()));
    auto gameLayout = DeviceLayoutHelper::getInstance()->getDeviceGameLayout();
    if (auto layout = gameLayout ? gameLayout->topBarLayout() : nullptr)
        scale = std::min(scale, layout->getAssetTargetScale(bounds.height * GuiUtils::getRealScaleY(_view->parent())));

    // Shrinks the bar until its groups no longer collide: 0.8, then 0.78, then 0.7605. If no try
    // fits, the bar keeps the last scale tried, since tryScale has already applied it.
    for (int attempt = 1; attempt <= kMostTries; ++attempt, scale *= kShrinking) {
        bool fits = tryScale(scale);
        logger.debug("Try {0}: scale={1}, fits={2}", attempt, scale, fits);
        if (fits)
            break;
    }
    if (logger.isDebugEnabled())
        DebugUtils::printDisplayObjectProps(_view, "TopBar", &logger);
    _featureBars->adjustSize();
}

void TopBarViewBase::place(double scale)
{
    GuiUtils::setLocationXY(_view, StageHelper::virtualStageWidth() / 2., 0);
    // The scale must be set before the panels are placed, because the conversion to local
    // coordinates depends on it.
    _view->setScaleX(scale);
    _view->setScaleY(scale);
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    for (auto& [panel, right, bottom] : _panels) {
        // In a stage 1000 wide with a scale of 0.5, a right panel directly in the bar gets x =
        // (1000 - 500) / 0.5 = 1000, if nothing above the bar is scaled or moved. The y value is
        // used only for bottom panels.
        Point corner = StageHelper::virtualToLocal(panel->parent(), {right ? width : 0, height});
        panel->setX(corner.x);
        if (bottom)
            panel->setY(corner.y);
    }
}

bool TopBarViewBase::tryScale(double scale)
{
    place(scale);
    // The groups are checked where place has just put them. The scale fits if no two neighbours
    // are reported by the helper.
    return std::ranges::adjacent_find(_groups, &LayoutHelper::doLeftRightAssetsOverride) == _groups.end();
}

double TopBarViewBase::getGlobalBottomY()
{
    if (!_view || !_view->parent())
        return 0;
    // The bounds are measured in the bar's own coordinates, so the bar's scale has to be applied:
    // a height of 100 at a scale of 0.5 ends 50 below the bar's y.
    Point local{_view->x(), _view->y() + _bounds->getBounds(_view).height * _view->scaleY()};
    Point bottom = StageHelper::localToVirtual(_view->parent(), local);
    logger.info("TopBar localPoint={0}, globalPoint={1}", GuiUtils::pointToText(local), GuiUtils::pointToText(bottom));
    return bottom.y;
}

// ---- Appearance ----

void TopBarViewBase::changeToLobbyState(Ref<LobbyType> lobbyType)
{
    changeState(lobbyType->name());
    vipPopupButton->setVisible(true);
    if (auto back = backToLobbyButton->button())
        back->setButtonState(ButtonState::Up);
    if (!BrandHelper::zephrineOrWinHarvaleTopBar()) {
        // The control panel has buttons that lead back from the other pages.
        backToLobbyButton->setVisible(lobbyType == LobbyType::Arcade);
        return;
    }
    // For these brands the back button and the profile button alternate: the first is shown on all
    // pages but Slots, the second on Slots only. The VIP button changes its place accordingly.
    bool isHome = lobbyType == LobbyType::Slots;
    backToLobbyButton->setVisible(!isHome);
    playerProfileButton->moveToPrimaryLocation();
    playerProfileButton->setVisible(isHome);
    isHome ? vipPopupButton->moveToPrimaryLocation() : vipPopupButton->moveToSecondLocation();
}

void TopBarViewBase::changeToRoomLoadingState()
{
    // Leaves the frames alone, so the bar keeps its lobby look while the room loads.
    // changeToRoomState switches to the default frames and reuses this for the buttons.
    vipPopupButton->setVisible(false);
    backToLobbyButton->setVisible(true);
}

void TopBarViewBase::changeToRoomState()
{
    changeState("Default");
    changeToRoomLoadingState();
    if (BrandHelper::zephrineOrWinHarvaleTopBar()) {
        playerProfileButton->setVisible(true);
        playerProfileButton->moveToSecondLocation();
    }
}

void TopBarViewBase::changeState(Text name)
{
    // Stored even when there is no clip yet; createNewView applies it later.
    _stateName = name;
    if (_view)
        gotoStateFrame(_view, "#State_" + name, "#State_Default");
}

void TopBarViewBase::gotoStateFrame(Ref<RaraClip> clip, Text label, Text secondLabel)
{
    // The jump comes before the walk through the children, because another frame can contain other
    // children. A clip with neither label stays on its frame, but its children are still visited.
    if (clip->hasLabel(label))
        clip->gotoAndStop(label);
    else if (secondLabel && clip->hasLabel(secondLabel))
        clip->gotoAndStop(secondLabel);
    for (int i = 0; i < clip->numChildren(); ++i)
        if (auto child = as<RaraClip>(clip->getChildAt(i)))
            gotoStateFrame(child, label, secondLabel);
}

// ---- Access to the parts ----

Ref<ITask> TopBarViewBase::getHighlightVisibilityTask(bool visible)
{
    // The combined task is returned without being executed here.
    auto both = make<TaskRace>();
    both->appendTask(userBalance->getHighlightVisibilityTask(visible));
    both->appendTask(userXpView->getHighlightVisibilityTask(visible));
    return both;
}

Ref<IXpLevelView> TopBarViewBase::getXpLevelView() { return userXpView; }
Ref<IUserBalanceView> TopBarViewBase::getUserBalanceView() { return userBalance; }
Ref<RaraClip> TopBarViewBase::getUserBalanceClip() { return userBalance->component(); }
Ref<SmartButton> TopBarViewBase::getBackToLobbyClip() { return backToLobbyButton->button(); }
Ref<RaraClip> TopBarViewBase::getBackToLobbyHintClip() { return backToLobbyButton->backToLobbyHintMc(); }
// recreateView connects the button again and thereby replaces the signal, so a listener added
// earlier stays on the old one.
Ref<Signal<>> TopBarViewBase::getPlayerProfileClickedSignal() { return playerProfileButton->clickedSignal(); }

Point TopBarViewBase::getCoinsTargetLocation()
{
    // The target is given in the coordinates of the component's parent. If there is none, the
    // parent's origin is used.
    return userBalance->component()->parent()->localToGlobal(userBalance->coinsTargetLocation().value_or(Point()));
}

Ref<RaraClipsImageCache> TopBarViewBase::profilePicturesCache()
{
    // Created at the first request and kept when the clip is rebuilt, so pictures needn't be
    // fetched anew each time a phone is turned.
    if (!_profilePicturesCache)
        _profilePicturesCache = make<RaraClipsImageCache>("TopBar", kPictures, kPictures);
    return _profilePicturesCache;
}

void TopBarViewBase::setNewMessageIndicatorPakName(Text name)
{
    inboxPopupButton->setNewMessageToolTipExternalPakName(name);
}
